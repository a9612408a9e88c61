import { isNative } from './shell'

export type HapticTick = 'selection' | 'light' | 'medium' | 'heavy'

/** Milliseconds of vibration where the engine knows no ticks. */
const lengths: Record<HapticTick, number> = { selection: 8, light: 12, medium: 20, heavy: 32 }

/** A short tick under the finger; silent where the device has none. */
export function hapticTick(tick: HapticTick): void {
  if (isNative()) void shellTick(tick)
  else if (globalThis.navigator?.userActivation?.hasBeenActive) navigator.vibrate?.(lengths[tick])
}

async function shellTick(tick: HapticTick): Promise<void> {
  const { Haptics, ImpactStyle } = await import('@capacitor/haptics')
  if (tick === 'selection') {
    await Haptics.selectionStart()
    await Haptics.selectionChanged()
    await Haptics.selectionEnd()
    return
  }
  const styles = { light: ImpactStyle.Light, medium: ImpactStyle.Medium, heavy: ImpactStyle.Heavy }
  await Haptics.impact({ style: styles[tick] })
}

export function vibrate(pattern: readonly number[]): void {
  if (globalThis.navigator?.userActivation?.hasBeenActive) navigator.vibrate?.([...pattern])
}
