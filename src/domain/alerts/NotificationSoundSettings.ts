import type { Preferences } from '@/platform/preferences'
import { type AlertKind, alertSlots, numberOfTone, readTone, TONE_NUMBER_KEY } from './AlertKind'
import type { SoundOption } from './SoundOption'

/** Where each switch is stored; all are on until the user turns them off. */
const switches = {
  messageNotification: 'notification_message',
  groupNotification: 'notification_group',
  channelNotification: 'notification_channel',
  momentNotification: 'notification_moment',
  showPreview: 'notification_preview',
  soundEnabled: 'notification_sound',
  vibrateEnabled: 'notification_vibrate',
  momentSound: 'notification_moment_sound',
  inAppSound: 'notification_inapp_sound',
  inAppVibrate: 'notification_inapp_vibrate',
} as const

export type AlertSwitchName = keyof typeof switches

type Switches = Readonly<Record<AlertSwitchName, boolean>>

/**
 * How the user wants to be called. `inAppSound` and `inAppVibrate` hold while the app is in front,
 * `soundEnabled` and `vibrateEnabled` at all other times.
 */
export interface NotificationSoundSettings extends Switches {
  readonly selectedSound: SoundOption
  readonly voiceSound: SoundOption
  readonly videoSound: SoundOption
}

/** Where each tone stands among the settings. */
export const toneNames = {
  message: 'selectedSound',
  voice: 'voiceSound',
  video: 'videoSound',
} as const satisfies Record<AlertKind, keyof NotificationSoundSettings>

const allOn = Object.fromEntries(Object.keys(switches).map((name) => [name, true])) as Switches

export const defaultSettings: NotificationSoundSettings = {
  ...allOn,
  selectedSound: 'coin',
  voiceSound: 'classic',
  videoSound: 'classic',
}

export async function readSettings(
  preferences: Pick<Preferences, 'boolean' | 'text' | 'number'>,
): Promise<NotificationSoundSettings> {
  const [selectedSound, voiceSound, videoSound, ...stored] = await Promise.all([
    readTone('message', preferences),
    readTone('voice', preferences),
    readTone('video', preferences),
    ...Object.entries(switches).map(async ([name, key]) => [name, await preferences.boolean(key)]),
  ])
  const changed = Object.fromEntries(stored.filter(([, value]) => value !== undefined))
  return { ...defaultSettings, ...changed, selectedSound, voiceSound, videoSound }
}

export async function writeSettings(
  preferences: Pick<Preferences, 'set'>,
  settings: NotificationSoundSettings,
): Promise<void> {
  const { message, voice, video } = alertSlots
  await Promise.all([
    ...Object.entries(switches).map(([name, key]) =>
      preferences.set(key, settings[name as AlertSwitchName]),
    ),
    preferences.set(message.preferenceKey, settings.selectedSound),
    preferences.set(TONE_NUMBER_KEY, numberOfTone(settings.selectedSound)),
    preferences.set(voice.preferenceKey, settings.voiceSound),
    preferences.set(video.preferenceKey, settings.videoSound),
  ])
}
