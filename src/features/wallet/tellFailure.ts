import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { WalletNotifier } from '@/domain/wallet/WalletNotifier'

/** Long enough to read twice: whoever misses it may pay again. */
const SHOWN_FOR_MS = 6_000

/**
 * Tells why a payment did not work, also to somebody who has left its page and believes that it did.
 * Nobody else who has signed in meanwhile hears of it.
 */
export function tellFailure({ mounted }: WalletNotifier, { text }: { readonly text: string }) {
  if (mounted) AppSnackBar.show(text, 'warning', SHOWN_FOR_MS)
}
