import type { Uploader } from '@/domain/api/Uploader'
import { uploadFile } from '@/domain/media/uploadFile'

interface NewCover {
  /** The uuid of the signed-in user. */
  readonly owner: string
  /** Of the cover that is replaced: the server refuses when another device was faster. */
  readonly version: number
  /** A PNG; without it, the default comes back. */
  readonly picture?: Blob | undefined
}

/** False when the server has not taken it. */
export async function saveTimelineCover(
  api: Uploader,
  { owner, version, picture }: NewCover,
): Promise<boolean> {
  const { code } = await uploadFile(api, '/moment/cover', {
    file: picture && new File([picture], 'cover.png', { type: picture.type }),
    fields: { owner, version: String(version), reset: picture ? '0' : '1' },
  })
  return code === 0
}
