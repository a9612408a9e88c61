import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { showSheet } from '@/shared/widgets/showDialog'
import { type PinQuestion, PinSheet } from './pin/PinSheet'

/** Asks for the PIN of a payment; nothing when the user has changed their mind. */
export function showPayPasswordDialog(question: PinQuestion): Promise<string | undefined> {
  // Why the last try failed would still stand there when this one has worked.
  AppSnackBar.hide()
  return showSheet<string>(<PinSheet {...question} />)
}
