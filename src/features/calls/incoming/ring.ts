import type { Container } from '@/core/container/Container'
import { Guard } from '@/core/utils/Guard'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { playAlertTone } from '@/domain/alerts/playAlertTone'
import type { CallType } from '@/domain/calls/CallInfo'
import { hapticTick } from '@/platform/haptics'
import { onNextTouch } from '@/platform/onNextTouch'
import { TonePlayer } from '@/platform/TonePlayer'

const PULSE_EVERY_MS = 1_600

/** Calls the user as the settings allow it, until the answer is called. */
export function ring(container: Container, type: CallType): () => void {
  const guard = new Guard()
  const player = new TonePlayer()
  const stops = [() => guard.cancel(), () => player.stop()]
  const sounds = container.notifier(notificationSoundServiceProvider)

  const playTone = () =>
    playAlertTone(type, sounds.state[`${type}Sound`], {
      isWanted: () => !guard.stale,
      play: (address) => player.play(address, { loops: true }),
    })
  const begin = async () => {
    await sounds.ready
    if (guard.stale) return
    if (sounds.state.vibrateEnabled) stops.push(pulse())
    try {
      await playTone()
    } catch (error) {
      if (guard.stale) return
      console.debug('[IncomingCall] Play ringtone error:', error)
      // Browsers let no page make a sound that has not been touched yet.
      stops.push(onNextTouch(() => playTone().catch(() => {})))
    }
  }
  void begin()
  return () => {
    for (const stop of stops) stop()
  }
}

function pulse(): () => void {
  hapticTick('heavy')
  const clock = setInterval(hapticTick, PULSE_EVERY_MS, 'heavy')
  return () => clearInterval(clock)
}
