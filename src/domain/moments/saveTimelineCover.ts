import type { ApiClient } from '@/domain/api/ApiClient'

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
  api: Pick<ApiClient, 'upload'>,
  { owner, version, picture }: NewCover,
): Promise<boolean> {
  const form = new FormData()
  form.set('owner', owner)
  form.set('version', String(version))
  form.set('reset', picture ? '0' : '1')
  if (picture) form.set('file', picture, 'cover.png')
  const { code } = await api.upload('/moment/cover', form)
  return code === 0
}
