import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import { FormField } from '@/shared/widgets/conversationForm/FormField'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import { useSave } from './EditPage'

const MAX_DESCRIPTION = 255

interface Props {
  edited: EditedChat
  /** Read out; the hint stands in the field. */
  label: string
}

export function NameField({ edited, label }: Props) {
  const editor = useNotifier(chatEditorProvider(edited))
  const { profile, sending } = useWatch(chatEditorProvider(edited))
  const save = useSave(edited)
  const isAlone = edited.target !== undefined
  return (
    <FormField
      aria-label={label}
      hint={localized(nameHint)}
      value={profile.name}
      onChange={(name) => editor.edit({ name })}
      readOnly={sending !== undefined}
      autoFocus={isAlone}
      enterKeyHint={isAlone ? 'done' : 'next'}
      onKeyDown={(event) => {
        if (isAlone && event.key === 'Enter' && !isForInputMethod(event)) void save()
      }}
    />
  )
}

export function DescriptionField({ edited, label }: Props) {
  const editor = useNotifier(chatEditorProvider(edited))
  const { profile, sending } = useWatch(chatEditorProvider(edited))
  return (
    <FormField
      aria-label={label}
      hint={localized(descriptionHint)}
      value={profile.description}
      onChange={(description) => editor.edit({ description })}
      readOnly={sending !== undefined}
      autoFocus={edited.target !== undefined}
      maxLength={MAX_DESCRIPTION}
      multiline
    />
  )
}

const nameHint: Texts = { zhCN: '请输入名称', zhTW: '請輸入名稱', en: 'Enter a name' }
const descriptionHint: Texts = {
  zhCN: '填写简短介绍',
  zhTW: '填寫簡短介紹',
  en: 'Add a short description',
}
