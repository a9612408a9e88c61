import { isObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { LocalFile } from '@/platform/localFiles'
import { mp4UploadStream } from './mp4UploadStream'

interface Part {
  bytes: Blob
  name: string
  type?: string
}

/** Sends a person's own files. Answers where the server keeps them, or nothing when that failed. */
export class UploadService {
  private disposed = false
  private readonly inFlight = new Set<string>()

  constructor(private readonly api: ApiClient) {}

  /** The same file is sent once at a time: a second call meanwhile answers nothing. */
  async uploadImage(file: LocalFile): Promise<string | undefined> {
    if (this.disposed || this.inFlight.has(file.path)) return undefined
    this.inFlight.add(file.path)
    try {
      return await this.send('Image', '/upload/image', () => partOf(file))
    } finally {
      this.inFlight.delete(file.path)
    }
  }

  /** The cover of a video, which exists in memory only. */
  uploadImageData(bytes: Blob): Promise<string | undefined> {
    const part = { bytes, name: 'video_thumb.jpg', type: 'image/jpeg' }
    return this.send('Image data', '/upload/image', async () => part)
  }

  uploadVideo(file: LocalFile): Promise<string | undefined> {
    const isMp4 = /\.mp4$/i.test(file.name) && file.size > 0
    return this.send('Video', '/upload/video', async () => {
      const part = await partOf(file)
      if (!isMp4) return part
      return { ...part, bytes: await mp4UploadStream(part.bytes), type: 'video/mp4' }
    })
  }

  uploadAvatar(file: LocalFile): Promise<string | undefined> {
    return this.send('Avatar', '/upload/avatar', async () => avatarPart(await partOf(file)))
  }

  dispose(): void {
    this.disposed = true
    this.inFlight.clear()
  }

  private async send(
    what: string,
    path: string,
    read: () => Promise<Part>,
  ): Promise<string | undefined> {
    try {
      const { bytes, name, type = bytes.type } = await read()
      const form = new FormData()
      form.append('file', new File([bytes], name, { type }))
      const { code, data } = await this.api.upload(path, form)
      return code === 0 && isObject(data) && typeof data.url === 'string' ? data.url : undefined
    } catch (error) {
      console.debug(`[Upload] ${what} error:`, error)
      return undefined
    }
  }
}

async function partOf(file: LocalFile): Promise<Part> {
  return { bytes: await file.blob(), name: file.name }
}

const PNG = [0x89, 0x50, 0x4e, 0x47]
const JPEG = [0xff, 0xd8, 0xff]

/** Cropped pictures keep the name of their source: the first bytes tell what they are. */
async function avatarPart(part: Part): Promise<Part> {
  const start = new Uint8Array(await part.bytes.slice(0, 8).arrayBuffer())
  const startsWith = (signature: number[]) =>
    signature.every((byte, index) => start[index] === byte)
  if (start.length === 8 && startsWith(PNG))
    return { ...part, name: 'avatar.png', type: 'image/png' }
  if (startsWith(JPEG)) return { ...part, name: 'avatar.jpg', type: 'image/jpeg' }
  return part
}
