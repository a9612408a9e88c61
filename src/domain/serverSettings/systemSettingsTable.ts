import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { anyText, Fields, type JsonObject } from '@/core/utils/json'
import { MessageCryptoMode } from './MessageCryptoMode'

interface Setting<T> {
  readonly key: string
  readonly read: (json: Fields, key: string) => T
}

const setting =
  <T>(read: (json: Fields, key: string) => T) =>
  (key: string): Setting<T> => ({ key, read })

const text = setting((json, key) => json.anyText(key, ''))
const trimmedText = setting((json, key) => json.anyText(key, '').trim())
/** Off unless the server says `true`. */
const off = setting((json, key) => json.source[key] === true)
/** On unless the server says `false`. */
const on = setting((json, key) => json.source[key] !== false)
const texts = setting((json, key) => (json.list(key) ?? []).map((item) => anyText(item) ?? ''))
const integer = (key: string, fallback: number) =>
  setting((json, name) => json.integer(name, fallback))(key)
const looseInteger = (key: string, fallback: number) =>
  setting((json, name) => json.looseInteger(name, fallback))(key)

/** Every setting of the service, in the order in which they are stored. */
const table = {
  appVersionIos: text('app_version_ios'),
  appVersionAndroid: text('app_version_android'),
  appVersionWindows: text('app_version_windows'),
  appVersionTestflight: text('app_version_testflight'),
  systemName: text('system_name'),
  systemVersion: text('system_version'),
  registerBaseUrl: text('register_base_url'),
  appForceUpdate: off('app_force_update'),
  appUpdateUrl: text('app_update_url'),
  appUpdateMessage: text('app_update_message'),
  splashEnabled: off('splash_enabled'),
  splashImageUrl: text('splash_image_url'),
  splashDurationMs: looseInteger('splash_duration_ms', 3000),
  allowRegister: on('allow_register'),
  registrationMode: setting(registrationMode)('registration_mode'),
  requireInviteCode: off('require_invite_code'),
  requirePhoneBind: off('require_phone_bind'),
  smsBindReady: off('sms_bind_ready'),
  enableMomentPost: on('enable_moment_post'),
  showMomentTab: on('show_moment_tab'),
  showMomentMine: on('show_moment_mine'),
  showMomentProfile: on('show_moment_profile'),
  showMembership: on('show_membership'),
  showWallet: on('show_wallet'),
  showDiscover: on('show_discover'),
  groupOnlineCountEnabled: on('group_online_count_enabled'),
  walletRechargeTip: trimmedText('wallet_recharge_tip'),
  walletWithdrawTip: trimmedText('wallet_withdraw_tip'),
  momentPostReviewEnabled: off('moment_post_review_enabled'),
  newUserFollowOfficial: off('new_user_follow_official'),
  newUserJoinGroup: off('new_user_join_group'),
  newUserJoinChannel: off('new_user_join_channel'),
  groupInviteRequireFriend: off('group_invite_require_friend'),
  customPortalEnabled: off('custom_portal_enabled'),
  customPortalTitle: text('custom_portal_title'),
  customPortalUrl: text('custom_portal_url'),
  customPortalIconUrl: text('custom_portal_icon_url'),
  burnAfterReadEnabled: on('burn_after_read_enabled'),
  messageCryptoMode: setting((json, key) => MessageCryptoMode.fromRaw(json.source[key]))(
    'message_crypto_mode',
  ),
  officialUsers: texts('official_users'),
  officialGroups: texts('official_groups'),
  officialChannels: texts('official_channels'),
  groupMaxMembers: integer('group_max_members', 200_000),
  defaultAvatarPalette: text('default_avatar_palette'),
  defaultEmojiStatus: setting(emojiStatus)('default_emoji_status'),
  channelMaxMembers: integer('channel_max_members', 0),
  // Sizes are in MiB.
  maxImageSize: integer('max_image_size', 10),
  maxVideoSize: integer('max_video_size', 100),
  maxFileSize: integer('max_file_size', 100),
  desktopMaxFileSize: integer('desktop_max_file_size', 100),
  maxVoiceSize: integer('max_voice_size', 20),
  revokeMessageMinutes: integer('revoke_message_minutes', 2),
}

export type SystemSettingsValues = {
  readonly [Name in keyof typeof table]: ReturnType<(typeof table)[Name]['read']>
}

function registrationMode(json: Fields, key: string): 'account' | 'phone' | 'both' {
  const mode = json.source[key]
  return mode === 'phone' || mode === 'both' ? mode : 'account'
}

function emojiStatus(json: Fields, key: string): string {
  const emoji = json.source[key]
  return typeof emoji === 'string' && EmojiAnimations.emojiToFile.has(emoji) ? emoji : '😊'
}

/** Fails when an integer or a list has another type: settings are taken whole or not at all. */
export function readSettings(json: JsonObject): SystemSettingsValues {
  const fields = Fields.of(json)
  const values = Object.entries(table).map(([name, { key, read }]) => [name, read(fields, key)])
  return Object.fromEntries(values)
}

export function writeSettings(values: SystemSettingsValues): JsonObject {
  const names = Object.keys(table) as (keyof typeof table)[]
  return Object.fromEntries(names.map((name) => [table[name].key, values[name]]))
}
