import { asyncProvider } from '@/core/container/provider'
import { Fields, readEach } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'

/** What many write about at present, without a hash sign. */
export const hotTopicsProvider = asyncProvider(
  async (ref, signal): Promise<readonly string[]> => {
    const { data } = await ref.read(apiClientProvider).get('/moment/topics/hot', {
      signal,
      read: (value) =>
        readEach(Fields.of(value).list('list') ?? [], (topic) => topic.text('name', '')),
    })
    return (data ?? []).filter(Boolean)
  },
  { releaseAfter: 0 },
)
