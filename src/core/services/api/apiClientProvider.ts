import { http } from '../../../platform/http'
import { provider } from '../../container/provider'
import { ApiClient } from './ApiClient'

/** The requests of the whole client go through here; tests put a fake in its place. */
export const httpProvider = provider(() => http)

export const apiClientProvider = provider((ref) => {
  const client = new ApiClient(ref.read(httpProvider))
  ref.onDispose(() => client.dispose())
  return client
})
