import { Notifier } from '@/core/container/Notifier'
import { isBlockedExecutableDownload } from '@/core/utils/isBlockedExecutableDownload'
import { ApiConfig } from '@/domain/api/ApiConfig'
import type { MediaSession } from '@/domain/api/MediaSession'
import { perSession } from '@/domain/api/perSession'
import { askForUpload } from '@/domain/media/askForUpload'
import { PrivateMedia } from '@/domain/media/PrivateMedia'
import { HttpFailure, isUnanswered } from '@/platform/http'
import { isLocalPath, localFiles } from '@/platform/localFiles'
import { BlockedAttachment, downloadAttachment } from './downloadAttachment'
import { safeFileName } from './safeFileName'

export interface Attachment {
  /** As its message holds it: an address, a server path, or a file of this device. */
  readonly source: string
  /** As its sender called it. */
  readonly name: string
}

export interface AttachmentState {
  readonly status: 'away' | 'coming' | 'here'
  /** Of a download, 0 to 1 in hundredths. */
  readonly progress: number
}

const away: AttachmentState = { status: 'away', progress: 0 }
const here: AttachmentState = { status: 'here', progress: 1 }

/** What has been downloaded goes with the session: nobody finds it after a sign-out. */
const downloadsOf = perSession(() => new Map<string, Blob>())

/** A file that came with a message, and how much of it is on this device. */
export class AttachmentNotifier extends Notifier<AttachmentState> {
  private readonly url: string

  constructor(
    private readonly attachment: Attachment,
    private readonly session: MediaSession | undefined,
    private readonly keepAlive: () => () => void,
  ) {
    const url = ApiConfig.getMediaUrl(attachment.source)
    const isHere = session && downloadsOf(session).has(url)
    super(isHere || isLocalPath(attachment.source) ? here : away)
    this.url = url
  }

  /** Fails with `BlockedAttachment` for an Android package, also for one that hides its kind. */
  async download(): Promise<void> {
    if (this.state.status !== 'away') return
    this.refusePackages()
    const release = this.keepAlive()
    this.publish({ status: 'coming', progress: 0 })
    try {
      const { session, url } = this
      if (!session) throw new Error('Sign in to view media')
      const file = await downloadAttachment(session, url, {
        name: this.name,
        onProgress: (...counts) => this.follow(...counts),
      })
      downloadsOf(session).set(url, file)
      this.publish(here)
    } catch (error) {
      this.publish(away)
      throw error
    } finally {
      release()
    }
  }

  /** The downloaded file under a name that is safe to keep. Fails when the server has taken it back. */
  async file(): Promise<File> {
    this.refusePackages()
    const { source } = this.attachment
    const content = isLocalPath(source)
      ? await (await localFiles.open(source))?.blob()
      : await this.confirmedDownload()
    if (!content) {
      this.publish(away)
      throw new Error('The file is gone')
    }
    return new File([content], safeFileName(this.name))
  }

  private get name(): string {
    return this.attachment.name.trim() || lastSegment(this.url)
  }

  private async confirmedDownload(): Promise<Blob | undefined> {
    const { session, url } = this
    const downloads = session && downloadsOf(session)
    const file = downloads?.get(url)
    if (!file || (await this.isStillAllowed())) return file
    downloads?.delete(url)
    return undefined
  }

  /** Whoever has left a group, for one, may not open what was sent there. */
  private async isStillAllowed(): Promise<boolean> {
    const { session, url } = this
    if (!session || !PrivateMedia.protected(url)) return true
    try {
      await askForUpload(url, session)
      return true
    } catch (error) {
      if (error instanceof HttpFailure && error.reply && !isUnanswered(error)) return false
      throw error
    }
  }

  private refusePackages(): void {
    const { url, attachment } = this
    const uri = URL.canParse(url) ? new URL(url) : undefined
    if (isBlockedExecutableDownload({ uri, filename: attachment.name })) {
      throw new BlockedAttachment()
    }
  }

  private follow(received: number, total: number): void {
    const progress = total > 0 ? Math.floor((received / total) * 100) / 100 : 0
    if (progress !== this.state.progress) this.publish({ status: 'coming', progress })
  }
}

const lastSegment = (url: string) => new URL(url).pathname.split('/').at(-1) ?? ''
