import { ApiConfig } from '@/domain/api/ApiConfig'

const mimeTypes = new Map(
  Object.entries({
    mov: 'video/quicktime',
    avi: 'video/x-msvideo',
    webm: 'video/webm',
    mp4: 'video/mp4',
    m4v: 'video/mp4',
  }),
)

/** The MIME type that a path or address promises; `application/octet-stream` for no known video. */
export function videoMime(source: string): string {
  const extension = source.split('?', 1)[0]!.split('.').at(-1)!.toLowerCase()
  return mimeTypes.get(extension) ?? 'application/octet-stream'
}

/** The full address of an uploaded video or cover; undefined for one that lies on this device. */
export function remoteVideoAsset(source: string | undefined): string | undefined {
  if (!source) return undefined
  const isRemote = source.startsWith('/uploads/') || /^https?:\/\/[^/]/i.test(source)
  return isRemote && isAddress(source) ? ApiConfig.getMediaUrl(source) : undefined
}

const isAddress = (source: string) => source.startsWith('/') || URL.canParse(source)
