import { useLayoutEffect } from 'react'
import { hapticTick } from '@/platform/haptics'
import { useTopCheck } from '@/shared/router/page'
import type { PadKey } from './KeyPad'

const padKeys = new Map<string, PadKey>([
  ['Backspace', 'delete'],
  ['Delete', 'delete'],
  ...Array.from('0123456789', (digit) => [digit, digit] as const),
])
const points = ['.', ',']

/** The keys of a real keyboard reach the pad, as long as nothing lies above it. */
export function useHardwareKeys(onKey: (key: PadKey) => void, { hasPoint = false } = {}): void {
  const isOnTop = useTopCheck()
  // Whoever sees the pad may type: not a moment later.
  useLayoutEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (event.repeat || event.ctrlKey || event.altKey || event.metaKey || !isOnTop()) return
      const key = hasPoint && points.includes(event.key) ? '.' : padKeys.get(event.key)
      if (!key) return
      event.preventDefault()
      hapticTick('light')
      onKey(key)
    }
    document.addEventListener('keydown', press)
    return () => document.removeEventListener('keydown', press)
  }, [onKey, isOnTop, hasPoint])
}
