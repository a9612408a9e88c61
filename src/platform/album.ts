import { dataAddress } from './dataAddress'
import { handOver, takeBack } from './handOver'
import { mediaEnding } from './mediaEnding'
import { saveToDevice } from './share'
import { isNative, platformName } from './shell'

type MediaPlugin = typeof import('@capacitor-community/media').Media

const ALBUM = 'Brindo'

/** Whether the device has an album for photos; a browser only downloads them. */
export const hasAlbum = isNative

/** Keeps a photo or video for the user; fails when they don't let the client do so. */
export async function saveToAlbum(file: Blob, fileName = `${ALBUM}_${Date.now()}`): Promise<void> {
  if (!isNative()) return saveToDevice(file, `${fileName}.${mediaEnding(file.type)}`)
  const { Media } = await import('@capacitor-community/media')
  const item = { fileName, albumIdentifier: await albumOf(Media) }
  if (!file.type.startsWith('video/')) {
    await Media.savePhoto({ ...item, path: await dataAddress(file) })
    return
  }
  // As a whole it is too large for the bridge.
  const video = new File([file], `${fileName}.${mediaEnding(file.type)}`, { type: file.type })
  try {
    await Media.saveVideo({ ...item, path: await handOver(video) })
  } finally {
    await takeBack()
  }
}

/** Whether the user does not let the client at the album. */
export function isRefusedByUser(error: unknown): boolean {
  return error instanceof Error && 'code' in error && error.code === 'accessDenied'
}

/** Android wants to know the album; an iPhone would ask for more rights if it were told one. */
async function albumOf(media: MediaPlugin): Promise<string | undefined> {
  if (platformName() !== 'android') return undefined
  const find = async () => {
    const { albums } = await media.getAlbums()
    return albums.find(({ name }) => name === ALBUM)?.identifier
  }
  const known = await find()
  if (known) return known
  await media.createAlbum({ name: ALBUM })
  return find()
}
