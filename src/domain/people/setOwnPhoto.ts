import type { UploadService } from '@/domain/media/UploadService'
import type { AuthService } from '@/domain/session/AuthService'
import type { LocalFile } from '@/platform/localFiles'

/** Gives a new account its photo. Nobody waits for it: the account is there without one. */
export async function setFirstPhoto(
  photo: LocalFile,
  { auth, uploads }: { auth: AuthService; uploads: UploadService },
): Promise<void> {
  const owner = auth.state.user?.uuid
  const { data: avatar } = await uploads.uploadAvatar(photo)
  // Another account may have signed in meanwhile.
  if (avatar && auth.state.user?.uuid === owner) await auth.updateProfile({ avatar })
}
