import { ApiConfig } from '@/domain/api/ApiConfig'
import { PrivateMedia } from '@/domain/media/PrivateMedia'
import { isLocalPath, localFiles } from '@/platform/localFiles'

const MAX_BYTES = 16 * 1024 * 1024

/** Players go by the type, and servers do not always name it. */
const types: Readonly<Record<string, string>> = {
  wav: 'audio/wav',
  mp3: 'audio/mpeg',
  aac: 'audio/aac',
  ogg: 'audio/ogg',
  opus: 'audio/ogg',
  amr: 'audio/amr',
}

/** What a player can play of a voice note, wherever it lies: the sound itself or its address. */
export async function openVoice(source: string): Promise<Blob | string> {
  if (isLocalPath(source)) return recorded(source)
  const address = ApiConfig.getMediaUrl(source)
  if (!PrivateMedia.protected(address)) return address
  const sound = await PrivateMedia.bytes(address, { limit: MAX_BYTES })
  return sound.slice(0, sound.size, typeOf(address))
}

async function recorded(path: string): Promise<Blob> {
  const file = await localFiles.open(path)
  if (!file) throw new Error('The recording is gone')
  return file.blob()
}

function typeOf(address: string): string {
  const extension = new URL(address).pathname.split('.').at(-1) ?? ''
  return types[extension.toLowerCase()] ?? 'audio/mp4'
}
