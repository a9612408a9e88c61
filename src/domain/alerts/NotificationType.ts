import type { NotificationSoundSettings } from './NotificationSoundSettings'

/** What calls the user. */
export type NotificationType =
  | 'privateMessage'
  | 'groupMessage'
  | 'channelMessage'
  | 'momentLike'
  | 'momentComment'
  | 'momentReply'

/** The user's switch for each. */
export const notificationSwitches = {
  privateMessage: 'messageNotification',
  groupMessage: 'groupNotification',
  channelMessage: 'channelNotification',
  momentLike: 'momentNotification',
  momentComment: 'momentNotification',
  momentReply: 'momentNotification',
} as const satisfies Record<NotificationType, keyof NotificationSoundSettings>
