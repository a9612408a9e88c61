import { type AlertKind, alertSlots } from './AlertKind'
import { type SoundOption, soundAddress } from './SoundOption'
import { systemTones } from './systemTones'

interface Player {
  /** Asked after every wait: the user may have silenced the app meanwhile. */
  readonly isWanted: () => boolean
  readonly play: (address: string) => Promise<void>
}

/** Plays a tone; when that is impossible, the first one of its kind. */
export async function playAlertTone(
  kind: AlertKind,
  option: SoundOption,
  { isWanted, play }: Player,
): Promise<void> {
  const usual = soundAddress(alertSlots[kind].options[0])
  const address =
    option === 'device' ? ((await systemTones.address(kind)) ?? usual) : soundAddress(option)
  if (!address || !isWanted()) return
  try {
    await play(address)
  } catch (error) {
    if (!isWanted()) return
    if (!usual || usual === address) throw error
    await play(usual)
  }
}
