import { useEffect } from 'react'
import { useTopCheck } from '@/shared/router/page'
import type { PadKey } from './KeyPad'

/** Digits of a real keyboard reach the pad, as long as nothing lies above it. */
export function useHardwareKeys(onKey: (key: PadKey) => void): void {
  const isOnTop = useTopCheck()
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (event.repeat || event.ctrlKey || event.altKey || event.metaKey || !isOnTop()) return
      const isDelete = event.key === 'Backspace' || event.key === 'Delete'
      if (!isDelete && !/^\d$/.test(event.key)) return
      event.preventDefault()
      onKey(isDelete ? 'delete' : event.key)
    }
    document.addEventListener('keydown', press)
    return () => document.removeEventListener('keydown', press)
  }, [onKey, isOnTop])
}
