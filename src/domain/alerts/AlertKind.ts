import type { Preferences } from '@/platform/preferences'
import type { SoundOption } from './SoundOption'

/** What has a tone of its own. */
export type AlertKind = 'message' | 'voice' | 'video'

interface Slot {
  readonly preferenceKey: string
  /** The first one counts when the user has chosen none. */
  readonly options: readonly [SoundOption, ...SoundOption[]]
}

const ringtones = [
  'classic',
  'breeze',
  'harbor',
  'telephone',
  'bells',
  'deskphone',
  'digital',
  'clock',
  'musicbox',
  'piano',
  'guitar',
  'pulse',
  'windchime',
  'ringback',
  'none',
] as const

export const alertSlots: Readonly<Record<AlertKind, Slot>> = {
  message: {
    preferenceKey: 'notification_sound_name',
    options: [
      'coin',
      'crisp',
      'dew',
      'wood',
      'star',
      'doorbell',
      'pager',
      'tritone',
      'bubble',
      'knock',
      'whistle',
      'glass',
      'radio',
      'marimba',
      'drop',
      'bicycle',
      'none',
    ],
  },
  voice: { preferenceKey: 'incoming_voice_sound', options: ringtones },
  video: { preferenceKey: 'incoming_video_sound', options: ringtones },
}

/** Older versions stored the message tone as one of these. */
const numbered: readonly SoundOption[] = ['coin', 'crisp', 'none']
export const TONE_NUMBER_KEY = 'notification_sound_type'
export const numberOfTone = (option: SoundOption) => Math.max(0, numbered.indexOf(option))

/** The tone that the user has chosen. */
export async function readTone(
  kind: AlertKind,
  preferences: Pick<Preferences, 'text' | 'number'>,
): Promise<SoundOption> {
  const { preferenceKey, options } = alertSlots[kind]
  const name = await preferences.text(preferenceKey)
  if (name === 'device') return name
  const number =
    kind === 'message' && name === undefined && (await preferences.number(TONE_NUMBER_KEY))
  const old = typeof number === 'number' ? numbered[number] : undefined
  return old ?? options.find((option) => option === name) ?? options[0]
}
