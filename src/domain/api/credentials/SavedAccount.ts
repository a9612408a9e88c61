import type { Fields, JsonObject } from '@/core/utils/json'

/** An account that this device can switch to without a password. */
export interface SavedAccount {
  readonly uuid: string
  readonly token: string
  readonly nickname: string
  readonly avatar?: string
  /** The name or phone number that was typed to sign in. */
  readonly account?: string
  /** Milliseconds since 1970. */
  readonly savedAt: number
}

export const SavedAccount = {
  fromJson: (json: Fields): SavedAccount => ({
    uuid: json.anyText('uuid', ''),
    token: json.anyText('token', ''),
    nickname: json.anyText('nickname', ''),
    avatar: json.anyText('avatar'),
    account: json.anyText('account'),
    savedAt: json.looseInteger('saved_at', 0),
  }),

  toJson: (account: SavedAccount): JsonObject => ({
    uuid: account.uuid,
    token: account.token,
    nickname: account.nickname,
    avatar: account.avatar ?? null,
    account: account.account ?? null,
    saved_at: account.savedAt,
  }),
}
