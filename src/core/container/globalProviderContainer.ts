import type { Container } from './Container'

let current: Container | undefined

/** For code outside the views; empty until the client has started. */
export function globalProviderContainer(): Container | undefined {
  return current
}

export function setGlobalProviderContainer(container: Container): void {
  current = container
}
