import { useEffect } from 'react'
import { useContainer } from '@/core/container/react'
import { HomePage } from '@/features/home/HomePage'
import { liveProvider } from './liveProvider'

/** The tabs, and all that runs beside them. */
export function Shell({ onShown }: { onShown: () => void }) {
  const container = useContainer()
  useEffect(() => container.notifier(liveProvider), [container])
  useEffect(onShown, [onShown])
  return <HomePage />
}
