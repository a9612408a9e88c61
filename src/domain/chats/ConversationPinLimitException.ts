/** The user has pinned as many conversations as the account allows. */
export class ConversationPinLimitException extends Error {
  override readonly name = 'ConversationPinLimitException'
}
