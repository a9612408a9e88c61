import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { type ChosenMedia, readMedia } from '@/features/mediaPicker/readMedia'
import { localFiles } from '@/platform/localFiles'
import { cropFreely } from '@/shared/widgets/crop/cropFreely'
import { MEBIBYTE } from '../showTooLarge'

const MAX_BYTES = 16 * MEBIBYTE
const MAX_PIXELS = 20_000_000

/** Animations would lose all frames but one. */
export const canCrop = ({ kind, file }: ChosenMedia): boolean =>
  kind === 'picture' && /\.(?:png|jpe?g)$/i.test(file.name)

/** Lets the user cut out a part; undefined when the user goes back. Fails when the picture is too large. */
export async function cropPicture({ file, size }: ChosenMedia): Promise<ChosenMedia | undefined> {
  if (!size || size.width * size.height > MAX_PIXELS || file.size > MAX_BYTES) {
    throw new Error('Too large to crop')
  }
  const title = localized({ zhCN: '裁剪图片', zhTW: '裁剪圖片', en: 'Crop image' })
  const cropped = await cropFreely({ picture: await file.blob(), title, done: text('done') })
  if (!cropped) return undefined
  if (cropped.size > MAX_BYTES) throw new Error('Too large')
  const name = cropped.type === 'image/png' ? 'edited.png' : 'edited.jpg'
  return readMedia(localFiles.keep(cropped, name))
}
