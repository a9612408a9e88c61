import { showDialog } from '../showDialog'
import type { TextEditing } from './ConversationTextEditor'

/** Lets the user edit one text; answers it without the spaces around it, or nothing when cancelled. */
export async function showConversationTextEditor(
  editing: TextEditing,
): Promise<string | undefined> {
  const { ConversationTextEditor } = await import('./ConversationTextEditor')
  return showDialog<string>(<ConversationTextEditor {...editing} />, { wide: true })
}
