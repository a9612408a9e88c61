import { ApiConfig } from '@/domain/api/ApiConfig'
import { MediaSession } from '@/domain/api/MediaSession'
import { isLocalPath, localFiles } from '@/platform/localFiles'
import { downloadPublic } from './mediaTransport'
import { PrivateMedia } from './PrivateMedia'

/** The whole picture or video of a message, wherever it lies, to be saved or handed on. */
export async function mediaFile(source: string, { video = false } = {}): Promise<Blob> {
  if (source.startsWith('data:')) return inlineFile(source)
  if (isLocalPath(source)) {
    const file = await localFiles.open(source)
    if (!file) throw new Error('The file is gone')
    return file.blob()
  }
  if (PrivateMedia.protected(source)) return PrivateMedia.download(source, { video })
  const session = MediaSession.current
  if (!session) throw new Error('Sign in to view media')
  return (await downloadPublic(session, ApiConfig.getMediaUrl(source), {})).blob
}

/** Written out by hand: the content policy lets no request read such an address. */
function inlineFile(address: string): Blob {
  const [head = '', ...rest] = address.slice('data:'.length).split(',')
  const data = rest.join(',')
  const [type = '', ...options] = head.split(';')
  const bytes = options.includes('base64')
    ? Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0))
    : new TextEncoder().encode(decodeURIComponent(data))
  return new Blob([bytes], { type })
}
