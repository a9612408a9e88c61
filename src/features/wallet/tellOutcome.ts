import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { WalletNotifier } from '@/domain/wallet/WalletNotifier'

/** Long enough to read twice: whoever misses it may pay again. */
const SHOWN_FOR_MS = 6_000

/** Tells what came of a wish about money, and nobody else who has signed in meanwhile. */
export function tellOutcome(
  { mounted }: WalletNotifier,
  type: 'success' | 'warning',
  words: string,
): void {
  if (mounted) AppSnackBar.show(words, type, SHOWN_FOR_MS)
}
