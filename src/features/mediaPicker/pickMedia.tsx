import type { LocalFile } from '@/platform/localFiles'
import { hasPhotoLibrary, type LibraryContent } from '@/platform/photoLibrary'
import { type PickOptions, pickFiles } from '@/platform/pickFiles'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

const RecentMediaPicker = lazyView(
  async () => (await import('./library/RecentMediaPicker')).RecentMediaPicker,
)

/** Lets the user choose photos and videos of this device; none when the choice was cancelled. */
export const pickMedia = () =>
  pick('imagesAndVideos', { accept: 'image/*,video/*', multiple: true })

/** The same for a single picture. */
export async function pickPicture(): Promise<LocalFile | undefined> {
  const [picture] = await pick('images', { accept: 'image/*' })
  return picture
}

/** What the client's own page cannot offer, the system's dialog does. */
async function pick(content: LibraryContent, files: PickOptions): Promise<readonly LocalFile[]> {
  if (!hasPhotoLibrary()) return pickFiles(files)
  const chosen = await rootNavigator.push<readonly LocalFile[]>(
    <RecentMediaPicker content={content} />,
    { transition: 'modal' },
  )
  return chosen?.length === 0 ? pickFiles(files) : (chosen ?? [])
}
