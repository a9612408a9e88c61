import { stateProvider } from '@/core/container/provider'

/** By conversation: something that the user wrote there waits for the server, or could not be sent. */
export type Unsent = ReadonlyMap<string, 'sending' | 'failed'>

/** `showUnsent` fills it: an inbox that is just opening does without the outbox and its uploads. */
export const unsentProvider = stateProvider<Unsent>(() => new Map())
