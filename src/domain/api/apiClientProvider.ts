import { provider } from '@/core/container/provider'
import { MediaSession } from '@/domain/media/MediaSession'
import { http } from '@/platform/http'
import { ApiClient } from './ApiClient'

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
