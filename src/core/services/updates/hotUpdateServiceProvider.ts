import { provider } from '../../container/provider'
import { apiClientProvider, httpProvider } from '../api/apiClientProvider'
import { HotUpdateService } from './HotUpdateService'

export const hotUpdateServiceProvider = provider(
  (ref) => new HotUpdateService(ref.watch(apiClientProvider), ref.read(httpProvider)),
)
