import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { showSheet } from '@/shared/widgets/showDialog'
import { type PinQuestion, PinSheet } from './PinSheet'

/** Asks for the PIN of a payment; nothing when the user has changed their mind. */
export function showPayPasswordDialog(question: PinQuestion): Promise<string | undefined> {
  // Why the last try failed would still stand there when this one has worked. What was paid stays to be read.
  if (AppSnackBar.shown()?.type !== 'success') AppSnackBar.hide()
  return showSheet<string>(<PinSheet {...question} />)
}
