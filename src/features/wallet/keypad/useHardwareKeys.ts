import { hapticTick } from '@/platform/haptics'
import { useWindowEvent } from '@/shared/router/useWindowEvent'
import type { PadKey } from './KeyPad'

const padKeys = new Map<string, PadKey>([
  ['Backspace', 'delete'],
  ['Delete', 'delete'],
  ...Array.from('0123456789', (digit) => [digit, digit] as const),
])
const points = ['.', ',']

/** The keys of a real keyboard reach the pad. */
export function useHardwareKeys(onKey: (key: PadKey) => void, { hasPoint = false } = {}): void {
  useWindowEvent('keydown', (event) => {
    if (event.repeat || event.ctrlKey || event.altKey || event.metaKey) return
    const key = hasPoint && points.includes(event.key) ? '.' : padKeys.get(event.key)
    if (!key) return
    event.preventDefault()
    hapticTick('light')
    onKey(key)
  })
}
