import { provider } from '@/core/container/provider'
import { apiClientProvider, httpProvider } from '@/domain/api/apiClientProvider'
import { HotUpdateService } from './HotUpdateService'

export const hotUpdateServiceProvider = provider(
  (ref) => new HotUpdateService(ref.watch(apiClientProvider), ref.read(httpProvider)),
)
