import { showSheet } from '@/shared/widgets/showDialog'
import { type PinQuestion, PinSheet } from './pin/PinSheet'

/** Asks for the PIN of a payment; nothing when the user has changed their mind. */
export function showPayPasswordDialog(question: PinQuestion): Promise<string | undefined> {
  return showSheet<string>(<PinSheet {...question} />)
}
