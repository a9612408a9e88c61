import { provider } from '@/core/container/provider'
import { followCallState } from './calls/followCallState'
import { syncOnResume } from './syncOnResume'
import { wireApp } from './wiring/wireApp'

/**
 * What a signed-in client does beside its pages. It begins with the first home shell, since nobody
 * needs its code on the sign-in page, and goes on for as long as the client runs.
 */
export const liveProvider = provider((ref) => {
  for (const start of [wireApp, syncOnResume, followCallState]) {
    ref.onDispose(start(ref.container))
  }
})
