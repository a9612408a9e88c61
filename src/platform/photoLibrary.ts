import { type LocalFile, localFiles } from './localFiles'
import { nativeChannel } from './nativeChannel'
import { hasPlugin } from './shell'

export type LibraryContent = 'images' | 'videos' | 'imagesAndVideos'

/** A photo or video as the device's library lists it. */
export interface LibraryItem {
  readonly id: string
  readonly isVideo: boolean
  readonly seconds: number
}

export interface LibraryAlbum {
  readonly id: string
  readonly name: string
  /** It holds whatever the library has. */
  readonly isAll: boolean
  readonly count: number
  /** The id of its newest photo or video. */
  readonly first?: string
}

export const ITEMS_A_PAGE = 80
/** No more of an album can be looked through. */
const ITEMS_AN_ALBUM = 2_000
const THUMBNAIL_SIDE = 240

const channel = nativeChannel('com.muv/photo_library')

/** No web page can look into the device's photos: there the system's own dialog serves. */
export const hasPhotoLibrary = () => hasPlugin('NativeChannels')

export const photoLibrary = {
  /** Asks the user once; access to some of the photos is access, too. */
  requestAccess: async (content: LibraryContent): Promise<boolean> =>
    (await channel.invoke('requestAccess', { content })) === true,

  /** The same, but access to only some of the photos is none. */
  requestFullAccess: async (content: LibraryContent): Promise<boolean> =>
    (await channel.invoke('requestAccess', { content, full: true })) === true,

  async albums(content: LibraryContent): Promise<readonly LibraryAlbum[]> {
    return ((await channel.invoke('albums', { content })) as LibraryAlbum[] | undefined) ?? []
  },

  async albumItems(content: LibraryContent, album: string): Promise<readonly LibraryItem[]> {
    const items = await channel.invoke('album', { content, album, size: ITEMS_AN_ALBUM })
    return (items as LibraryItem[] | undefined) ?? []
  },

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
