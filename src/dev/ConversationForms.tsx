import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { Button } from '@/shared/widgets/Button'
import { ConversationPeopleStrip } from '@/shared/widgets/conversationForm/ConversationPeopleStrip'
import { ConversationPersonTile } from '@/shared/widgets/conversationForm/ConversationPersonTile'
import { FormField } from '@/shared/widgets/conversationForm/FormField'
import { showConversationTextEditor } from '@/shared/widgets/conversationForm/showConversationTextEditor'
import PersonAddIcon from '~icons/ic/round-person-add'

export function ConversationForms() {
  const [text, setText] = useState('')
  const tap = () => AppSnackBar.show('Tapped')
  const edit = async (multiline: boolean) => {
    const edited = await showConversationTextEditor({
      title: 'Group name',
      hint: 'A name that everybody knows',
      initialValue: 'Weekend hikers',
      cancelLabel: 'Cancel',
      confirmLabel: 'Save',
      allowEmpty: false,
      maxLength: 50,
      multiline,
    })
    AppSnackBar.show(edited === undefined ? 'Cancelled' : `"${edited}"`)
  }
  return (
    <section>
      <h2>conversationForm: people, fields, editor</h2>
      <div style={{ background: 'var(--form-surface)' }}>
        <ConversationPeopleStrip>
          {['Alice Chen', 'Bob', '林佳慧', 'Maximilian Long', 'Emma', 'Dave'].map((name) => (
            <ConversationPersonTile
              key={name}
              name={name}
              leading={<AvatarWidget name={name} size={50} />}
              onTap={tap}
            />
          ))}
          <ConversationPersonTile name="Add" leading={<PersonAddIcon />} onTap={tap} />
        </ConversationPeopleStrip>
      </div>
      <FormField hint="Keyword" value={text} onChange={setText} maxLength={10} />
      <FormField hint="Keyword" value="ab" onChange={() => {}} error="At least 3 characters" />
      <div>
        <Button look="outlined" onClick={() => void edit(false)}>
          One line
        </Button>
        <Button look="outlined" onClick={() => void edit(true)}>
          Several lines
        </Button>
      </div>
    </section>
  )
}
