import { provider } from '@/core/container/provider'
import type { SessionNeighbours } from './steps/SessionNeighbours'

/** @param account the uuid of the signed-in user */
export type ConnectNeighbours = (account: () => string | undefined) => SessionNeighbours

/** Handed in by the app: the session lies below the services that these speak of. */
export const sessionNeighboursProvider = provider((): ConnectNeighbours => {
  throw new Error('Make the container with createClientContainer')
})
