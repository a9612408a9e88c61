import { globalProviderContainer } from '@/core/container/globalProviderContainer'
import { type HapticTick, hapticTick } from '@/platform/haptics'
import { notificationSoundServiceProvider } from './NotificationSoundService'

/** Ticks under the finger, unless the user has turned vibration in the app off. */
export const GlobalHaptics = {
  light: () => tick('light'),
  medium: () => tick('medium'),
  selection: () => tick('selection'),
}

function tick(kind: HapticTick): void {
  const settings = globalProviderContainer()?.read(notificationSoundServiceProvider)
  if (settings?.inAppVibrate ?? true) hapticTick(kind)
}
