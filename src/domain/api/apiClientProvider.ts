import { provider } from '@/core/container/provider'
import { http } from '@/platform/http'
import { ApiClient } from './ApiClient'
import { MediaSession } from './MediaSession'

/** The requests of the whole client go through here; tests put a fake in its place. */
export const httpProvider = provider(() => http)

export const apiClientProvider = provider((ref) => {
  const http = ref.read(httpProvider)
  const client = new ApiClient(http)
  MediaSession.bind(client, http)
  client.onIdentityChange(() => MediaSession.rotate(client))
  ref.onDispose(() => {
    MediaSession.detach(client)
    client.dispose()
  })
  return client
})
