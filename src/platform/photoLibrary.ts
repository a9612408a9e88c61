import { type LocalFile, localFiles } from './localFiles'
import { nativeChannel } from './nativeChannel'
import { hasPlugin } from './shell'

export type LibraryContent = 'images' | 'imagesAndVideos'

/** A photo or video as the device's library lists it. */
export interface LibraryItem {
  readonly id: string
  readonly isVideo: boolean
  readonly seconds: number
}

export const ITEMS_A_PAGE = 80
const THUMBNAIL_SIDE = 240

const channel = nativeChannel('com.muv/photo_library')

/** No web page can look into the device's photos: there the system's own dialog serves. */
export const hasPhotoLibrary = () => hasPlugin('NativeChannels')

export const photoLibrary = {
  /** Asks the user once; access to some of the photos is access, too. */
  requestAccess: async (content: LibraryContent): Promise<boolean> =>
    (await channel.invoke('requestAccess', { content })) === true,

  /** The newest ones stand on page 0. */
  async page(content: LibraryContent, page: number): Promise<readonly LibraryItem[]> {
    const items = await channel.invoke('page', { content, page, size: ITEMS_A_PAGE })
    return (items as LibraryItem[] | undefined) ?? []
  },

  /** An address for an `<img>`; undefined when there is none. */
  thumbnail: async (id: string): Promise<string | undefined> =>
    (await channel.invoke('thumbnail', { id, side: THUMBNAIL_SIDE })) as string | undefined,

  /** The photo in a form that every device shows, GIFs as they are. Fails when it cannot be had. */
  async open(id: string): Promise<LocalFile> {
    const file = await channel.invoke('file', { id })
    const { address, name } = file as { address: string; name: string }
    return localFiles.keep(await (await fetch(address)).blob(), name)
  },
}
