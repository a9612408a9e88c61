import { kindFacts } from '@/domain/kinds/messageKinds'
import { repairWalletType } from '../repairWalletType'
import { chatPreviewLabel } from './chatPreviewLabel'

/** Servers and other clients tell of a payment by the data that it holds: people read what it is. */
export function withoutPaymentData(text: string): string {
  const { type } = repairWalletType('text', text)
  return kindFacts(type).isWallet ? chatPreviewLabel(type) : text
}
