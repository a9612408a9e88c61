import { RecentKeys } from './RecentKeys'

const KEPT = 512

/** A message comes over the live connection and as a push: whichever is first may call the user. */
export class MessageAlertLedger {
  private readonly claimed = new RecentKeys(KEPT)

  /** True for whoever may call. A message without an id cannot be told from others. */
  claim(account: string, chatId: string, messageId: string): boolean {
    return !messageId || this.claimed.add(JSON.stringify([account, chatId, messageId]))
  }
}
