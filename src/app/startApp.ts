import type { Container } from '../core/container/Container'
import { followCallState } from './calls/followCallState'
import { followLifecycle } from './followLifecycle'
import { startRouter } from './startRouter'
import { wireApp } from './wiring/wireApp'

/** Everything that runs beside the views, for as long as the client does. */
export function startApp(container: Container): () => void {
  const stops = [startRouter, wireApp, followLifecycle, followCallState].map((start) =>
    start(container),
  )
  return () => {
    for (const stop of stops.reverse()) stop()
  }
}
