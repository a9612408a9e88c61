import { useEffect, useState } from 'react'

/** The value as it was when it last stayed the same for so many milliseconds; for what is typed. */
export function useSettled<T>(value: T, pause: number): T {
  const [settled, settle] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => settle(value), pause)
    return () => clearTimeout(timer)
  }, [value, pause])
  return settled
}
