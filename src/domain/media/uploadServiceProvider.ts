import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { UploadService } from './UploadService'

export const uploadServiceProvider = provider((ref) => {
  const uploads = new UploadService(ref.watch(apiClientProvider))
  ref.onDispose(() => uploads.dispose())
  return uploads
})
