import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { ConversationPinLimitException } from '@/domain/chats/ConversationPinLimitException'
import { showDialog } from '../showDialog'
import { PinLimitDialog } from './PinLimitDialog'

/** The one way to pin a conversation from a view: it tells the user why that was not possible. */
export async function runConversationPinAction(action: () => Promise<void>): Promise<void> {
  try {
    await action()
  } catch (error) {
    if (error instanceof ConversationPinLimitException) await showDialog(<PinLimitDialog />)
    else AppSnackBar.warning(error instanceof Error ? error.message : String(error))
  }
}
