import {
  type Container,
  createContainer,
  type Override,
  override,
} from '@/core/container/Container'
import { sessionNeighboursProvider } from '@/domain/session/sessionNeighboursProvider'
import { connectLater } from './connectLater'

/** A container for a whole client, in which people can sign in. */
export function createClientContainer(overrides: readonly Override[] = []): Container {
  return createContainer([override(sessionNeighboursProvider, connectLater), ...overrides])
}
