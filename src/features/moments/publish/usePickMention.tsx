import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { showSheet } from '@/shared/widgets/showDialog'
import { useComposing } from './Composing'
import { MentionPicker } from './MentionPicker'

/** Writes the name of a contact into the text. */
export function usePickMention(): () => Promise<void> {
  const { field, showEmoji } = useComposing()
  return async () => {
    closeKeyboard()
    showEmoji(false)
    const name = await showSheet<string>(<MentionPicker />)
    if (name === undefined) return
    field.current?.mention(name)
    field.current?.focus()
  }
}
