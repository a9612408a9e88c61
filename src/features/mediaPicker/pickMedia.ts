import type { LocalFile } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'

/** Lets the user choose photos and videos of this device; none when the choice was cancelled. */
export const pickMedia = (): Promise<LocalFile[]> =>
  pickFiles({ accept: 'image/*,video/*', multiple: true })
