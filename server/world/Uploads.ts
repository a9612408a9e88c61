import { createHash, randomUUID } from 'node:crypto'
import { extname } from 'node:path'

export interface Upload {
  path: string
  type: string
  bytes: Buffer
  sha256: string
  savedAt: Date
  ownerId?: string | undefined
  /** Chats in which the upload was sent; their members may see it. */
  chats: Set<string>
}

/** A video that arrives in pieces. */
export interface ChunkedVideo {
  bytes: Buffer
  /** There when the last piece has come. */
  url?: string
}

export interface NewUpload {
  /** Below `/uploads/`, such as `images` or `self/videos`. */
  folder: string
  fileName: string
  bytes: Buffer
  ownerId?: string
}

/** Everything else is handed out as plain bytes, so that no upload can act as a page. */
const mediaTypes: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.avif': 'image/avif',
  '.heic': 'image/heic',
  '.svg': 'image/svg+xml',
  '.mp4': 'video/mp4',
  '.m4v': 'video/mp4',
  '.mov': 'video/quicktime',
  '.webm': 'video/webm',
  '.m4a': 'audio/mp4',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
}

export class Uploads {
  private readonly byPath = new Map<string, Upload>()
  readonly chunkedVideos = new Map<string, ChunkedVideo>()
  private readonly pathByTicket = new Map<string, string>()

  save({ folder, fileName, bytes, ownerId }: NewUpload): Upload {
    const upload: Upload = {
      path: `/uploads/${folder}/${fileName}`,
      type: mediaTypes[extname(fileName).toLowerCase()] ?? 'application/octet-stream',
      bytes,
      sha256: createHash('sha256').update(bytes).digest('hex'),
      savedAt: new Date(),
      ownerId,
      chats: new Set(),
    }
    this.byPath.set(upload.path, upload)
    return upload
  }

  get(path: string): Upload | undefined {
    return this.byPath.get(path)
  }

  withTicket(ticket: string): Upload | undefined {
    return this.get(this.pathByTicket.get(ticket) ?? '')
  }

  /** Whoever has the ticket may read the upload without signing in. */
  issueTicket({ path }: Upload): string {
    const ticket = randomUUID()
    this.pathByTicket.set(ticket, path)
    return ticket
  }

  isTicketFor(ticket: string, { path }: Upload): boolean {
    return this.pathByTicket.get(ticket) === path
  }
}
