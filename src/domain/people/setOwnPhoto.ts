import type { UploadService } from '@/domain/media/UploadService'
import type { AuthService } from '@/domain/session/AuthService'
import type { LocalFile } from '@/platform/localFiles'

interface Services {
  auth: AuthService
  uploads: UploadService
}

/**
 * Gives the signed-in user this photo, whichever page they look at meanwhile. Answers what has failed;
 * nothing when another account has signed in, whose business it is not.
 */
export async function setOwnPhoto(
  photo: LocalFile,
  { auth, uploads }: Services,
): Promise<'upload' | 'change' | undefined> {
  const owner = auth.state.user?.uuid
  const isOwner = () => auth.state.user?.uuid === owner
  const { data: avatar } = await uploads.uploadAvatar(photo)
  if (!isOwner()) return undefined
  if (!avatar) return 'upload'
  const { code } = await auth.updateProfile({ avatar })
  return code === 0 || !isOwner() ? undefined : 'change'
}
