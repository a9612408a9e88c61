import { useEffectEvent, useLayoutEffect } from 'react'
import { useTopCheck } from './page'

/** Hears an event wherever in the window it happens, as long as nothing lies above this page. */
export function useWindowEvent<Name extends keyof DocumentEventMap>(
  name: Name,
  hear: (event: DocumentEventMap[Name]) => void,
): void {
  const isOnTop = useTopCheck()
  const latest = useEffectEvent((event: DocumentEventMap[Name]) => {
    if (isOnTop()) hear(event)
  })
  // Whoever sees the page may type: not a moment later.
  useLayoutEffect(() => {
    const listener = (event: DocumentEventMap[Name]) => latest(event)
    // Comes before what the event leads to: a dialog that it closes still counts as open.
    document.addEventListener(name, listener, true)
    return () => document.removeEventListener(name, listener, true)
  }, [name])
}
