import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { chatEditorProvider, type EditedChat, type EditTarget } from './chatEditorProvider'
import { EditPage } from './EditPage'
import styles from './edit.module.css'
import { descriptionLabel, wordsFor } from './editTexts'
import { DescriptionField, NameField } from './fields'
import { usePhotoChoices } from './usePhotoChoices'

interface Props {
  chatId: string
  target: EditTarget
}

/** Changes one thing about a group or channel. */
export function FieldEditor({ chatId, target }: Props) {
  const edited = { chatId, target }
  const { chat } = useWatch(chatEditorProvider(edited))
  const words = wordsFor(chat.type)
  const title = { name: words.name, description: words.descriptionTitle, avatar: words.photo }
  return (
    <EditPage edited={edited} title={localized(title[target])}>
      {target === 'avatar' ? (
        <PhotoEditor edited={edited} />
      ) : (
        <div className={styles.field}>
          {target === 'name' && <NameField edited={edited} label={localized(nameLabel)} />}
          {target === 'description' && (
            <DescriptionField edited={edited} label={localized(descriptionLabel)} />
          )}
        </div>
      )}
    </EditPage>
  )
}

function PhotoEditor({ edited }: { edited: EditedChat }) {
  const { profile, sending } = useWatch(chatEditorProvider(edited))
  const choices = usePhotoChoices(edited)
  return (
    <>
      <div className={styles.photo}>
        <AvatarWidget
          name={profile.name}
          avatarUrl={profile.avatar}
          userId={edited.chatId}
          size={112}
        />
      </div>
      <div inert={sending !== undefined}>
        <PreferenceGroup inset>
          {choices.map(({ label, destructive, choose }) => (
            <PreferenceRow
              key={label}
              title={label}
              titleColor={destructive ? 'var(--destructive)' : undefined}
              onTap={choose}
            />
          ))}
        </PreferenceGroup>
      </div>
    </>
  )
}

const nameLabel = { zhCN: '名称', zhTW: '名稱', en: 'Name' }
