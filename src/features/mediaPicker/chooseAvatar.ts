import { type LocalFile, localFiles } from '@/platform/localFiles'
import { showAvatarCropDialog } from '@/shared/widgets/crop/showAvatarCropDialog'

/**
 * Lets the user pick a photo and cut it to a square. Nothing when they cancel, or when nobody wants it
 * any more once it is picked. The file is the caller's, to be removed.
 */
export async function chooseAvatar(
  pick: () => Promise<LocalFile | undefined>,
  title: string,
  isWanted: () => boolean,
): Promise<LocalFile | undefined> {
  const picked = await pick()
  if (!picked) return undefined
  const path = isWanted() ? await showAvatarCropDialog(picked.path, title) : undefined
  void localFiles.remove(picked.path)
  return path === undefined ? undefined : localFiles.open(path)
}
