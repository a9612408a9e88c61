import { MediaSession } from '@/domain/api/MediaSession'
import { perSession } from '@/domain/api/perSession'
import { localFiles } from '@/platform/localFiles'
import { PrivateMedia } from './PrivateMedia'

const KEPT = 128
const remembered = /^\/uploads\/(?:images|videos|self\/videos)\//

const uploadsOf = perSession(() => new Map<string, RecentUpload>())

/** A file of this device that was just uploaded: it can be shown in place of the upload. */
export class RecentUpload {
  private constructor(
    private readonly session: MediaSession,
    readonly path: string,
    readonly size: number,
    private readonly modified: number,
  ) {}

  /** Call it before the upload; nothing when the file is gone or empty. */
  static async capture(path: string): Promise<RecentUpload | undefined> {
    const session = MediaSession.current
    if (!session) return undefined
    const file = await localFiles.open(path)
    return file?.size ? new RecentUpload(session, path, file.size, file.modified) : undefined
  }

  static lookup(url: string, session: MediaSession): RecentUpload | undefined {
    return session === MediaSession.current ? uploadsOf(session).get(url) : undefined
  }

  /** Call it after the upload, with the address that the server gave. */
  remember(source: string): void {
    const { session } = this
    if (session !== MediaSession.current || !PrivateMedia.protected(source)) return
    const { href, pathname, search, hash } = PrivateMedia.uri(source)
    if (search || hash || !remembered.test(pathname)) return
    const uploads = uploadsOf(session)
    uploads.delete(href)
    uploads.set(href, this)
    const [oldest] = uploads.keys()
    if (uploads.size > KEPT && oldest !== undefined) uploads.delete(oldest)
  }

  async unchanged(): Promise<boolean> {
    const file = await localFiles.open(this.path)
    return file?.size === this.size && file.modified === this.modified
  }
}
