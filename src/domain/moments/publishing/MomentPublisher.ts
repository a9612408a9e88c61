import { Notifier } from '@/core/container/Notifier'
import { localized } from '@/core/i18n/localized'
import { delay } from '@/core/utils/delay'
import { Retries } from '@/core/utils/Retries'
import { SerialQueue } from '@/core/utils/SerialQueue'
import type { ApiClient } from '@/domain/api/ApiClient'
import { isUnanswered } from '@/domain/api/ApiResponse'
import type { UploadService } from '@/domain/media/UploadService'
import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import type { MomentNotifier } from '../MomentNotifier'
import { momentTexts } from '../momentTexts'
import type { MomentWriting } from './MomentWriting'
import { publishingTexts } from './publishingTexts'
import { type Published, publishMoment } from './publishMoment'
import { findSentMoment } from './SentMoment'
import {
  NotUploaded,
  uploadMomentCover,
  uploadMomentPhoto,
  uploadMomentVideo,
} from './uploadMomentMedia'
import { canPublish, isSameMoment, type MomentComposeKind, topicsOf } from './WrittenMoment'

/** What is being done at present. */
export type PublishingStep =
  | { readonly name: 'preparing' | 'cover' | 'video' | 'publishing' }
  /** The photo that is on its way, counted from 1. */
  | { readonly name: 'photos'; readonly number: number; readonly count: number }

/**
 * `closed`: nobody may publish at present. `earlier`: the server has it as it was before the user
 * changed it.
 */
export interface PublishingResult extends Omit<Published, 'outcome'> {
  readonly outcome: Published['outcome'] | 'closed' | 'earlier'
}

interface Parts {
  readonly writing: MomentWriting
  readonly api: Pick<ApiClient, 'get' | 'post' | 'hasToken'>
  readonly uploads: Pick<UploadService, 'uploadImage' | 'uploadImageData' | 'uploadVideo'>
  readonly settings: () => Promise<Pick<SystemSettings, 'enableMomentPost'>>
  readonly feed: () => Pick<MomentNotifier, 'loadMoments'>
  /** The server's clock, in milliseconds since 1970. */
  readonly now: () => number
  /** Told how each attempt has ended. */
  readonly tell: (result: PublishingResult) => void
}

/** The server also refuses by itself: a slow answer holds nobody up. */
const SETTINGS_PATIENCE_MS = 5_000
/** So long the server may be at work on a moment although nobody waits for its answer any more. */
const LONGEST_WORK_MS = 10_000
const LOOK_AGAIN_AFTER_MS = 1_000
/** What has not arrived by then never will. */
const LONGEST_WAY_MS = 10 * 60_000

/** Brings what the user has written to the server. It needs no page, and goes on after a restart. */
export class MomentPublisher extends Notifier<PublishingStep | undefined> {
  private readonly turns = new SerialQueue()
  private readonly retries = new Retries()
  private isAttended = false

  constructor(
    private readonly kind: MomentComposeKind,
    private readonly parts: Parts,
  ) {
    super(undefined)
  }

  override dispose(): void {
    super.dispose()
    this.retries.end()
  }

  /**
   * While its page is open, its author decides what to do when the server is not heard. Otherwise the
   * moment stays under way. Answers how to leave the page.
   */
  attend(): () => void {
    this.isAttended = true
    return () => {
      this.isAttended = false
    }
  }

  /** Does nothing while it is under way already. */
  async start(): Promise<void> {
    const { writing } = this.parts
    const { isRestored, isAdding, written, uploaded } = writing.state
    if (!isRestored || isAdding || uploaded || !canPublish(this.kind, written)) return
    void writing.keep({ uploaded: [] })
    await this.resume()
  }

  /** Goes on where the client was closed, and asks for an answer that was lost. */
  resume(): Promise<void> {
    return this.turns.run(async () => {
      const { writing, api } = this.parts
      await writing.restored
      if (!this.mounted) return
      const isUnderWay = writing.state.uploaded !== undefined
      const result = isUnderWay ? await this.attempt() : await this.findSent()
      // When its author has signed out, it goes on the next time.
      if (!this.mounted || !api.hasToken || !result) return
      if (isUnderWay || result.outcome !== 'unclear') await this.settle(result)
      this.publish(undefined)
    })
  }

  private async attempt(): Promise<PublishingResult> {
    this.publish({ name: 'preparing' })
    try {
      const earlier = await this.findSent()
      if (earlier) return earlier
      if (await this.isClosed())
        return { outcome: 'closed', text: localized(publishingTexts.closed) }
      const cover = this.kind === 'video' ? await this.uploadVideo() : await this.uploadPhotos()
      this.show({ name: 'publishing' })
      return await this.send(cover)
    } catch (error) {
      console.debug('[Publish] Upload failed:', error)
      return {
        outcome: 'failed',
        text: localized(publishingTexts.notUploaded),
        isUnanswered: error instanceof NotUploaded && isUnanswered(error.reply),
      }
    }
  }

  private async isClosed(): Promise<boolean> {
    const settings = await Promise.race([this.parts.settings(), delay(SETTINGS_PATIENCE_MS)])
    return settings?.enableMomentPost === false
  }

  private async uploadPhotos(): Promise<undefined> {
    const { writing, uploads } = this.parts
    const { media } = writing.state.written
    for (const path of media.slice(writing.state.uploaded?.length)) {
      this.show({ name: 'photos', number: media.indexOf(path) + 1, count: media.length })
      this.keepUploaded(await uploadMomentPhoto(uploads, path))
    }
  }

  /** Answers how the server names its cover; it does without one. */
  private async uploadVideo(): Promise<string | undefined> {
    const { writing, uploads } = this.parts
    await writing.cover
    const { cover, media } = writing.state.written
    if (cover) this.show({ name: 'cover' })
    const coverUrl = cover && (await uploadMomentCover(uploads, cover))
    this.show({ name: 'video' })
    const isThere = writing.state.uploaded?.length === media.length
    if (!isThere) this.keepUploaded(await uploadMomentVideo(uploads, media[0]!))
    return coverUrl
  }

  private keepUploaded(url: string): void {
    const { writing } = this.parts
    void writing.keep({ uploaded: [...(writing.state.uploaded ?? []), url] })
  }

  /** It is written down first: should the client be closed now, nothing is published twice. */
  private async send(videoThumbnail: string | undefined): Promise<PublishingResult> {
    const { writing, api, now } = this.parts
    const { written, uploaded: mediaUrls = [] } = writing.state
    await writing.keep({ sent: { written, mediaUrls, sentAt: now() } })
    this.check()
    const result = await publishMoment(api, {
      content: written.text,
      contentType: mediaUrls.length === 0 ? 'text' : this.kind === 'video' ? 'video' : 'image',
      mediaUrls,
      videoThumbnail,
      topics: topicsOf(written),
      visibility: written.audience,
    })
    if (result.outcome === 'failed') void writing.keep({ sent: undefined })
    if (result.outcome !== 'unclear') return result
    return (await this.findSent()) ?? { ...result, outcome: 'failed' }
  }

  /** Undefined when there is none whose answer was lost, or the server does not have it. */
  private async findSent(): Promise<PublishingResult | undefined> {
    const { writing, api, now } = this.parts
    const { sent } = writing.state
    if (!sent) return undefined
    let found = await findSentMoment(api, sent)
    while (this.mounted && found === 'missing' && now() - sent.sentAt < LONGEST_WORK_MS) {
      await delay(LOOK_AGAIN_AFTER_MS)
      found = await findSentMoment(api, sent)
    }
    if (!this.mounted) return undefined
    if (found === undefined) {
      return { outcome: 'unclear', text: localized(publishingTexts.unclear), isUnanswered: true }
    }
    // It may still be on its way: it is looked for again before the next attempt.
    if (found === 'missing') {
      if (now() - sent.sentAt > LONGEST_WAY_MS) void writing.keep({ sent: undefined })
      return undefined
    }
    if (isSameMoment(sent.written, writing.state.written))
      return { outcome: found, text: localized(momentTexts[found]) }
    void writing.keep({ sent: undefined })
    return { outcome: 'earlier', text: localized(publishingTexts.earlier) }
  }

  private async settle(result: PublishingResult): Promise<void> {
    const { writing, feed, tell } = this.parts
    const { outcome, text } = result
    if (result.isUnanswered && !this.isAttended) {
      return this.retries.later(() => void this.resume())
    }
    this.retries.end()
    if (outcome === 'published' || outcome === 'earlier') void feed().loadMoments()
    const isDone = outcome === 'published' || outcome === 'held'
    const isRefused = outcome === 'failed' || outcome === 'closed'
    const refusal = isRefused && !this.isAttended ? text : undefined
    if (!isDone) await writing.keep({ uploaded: undefined, refusal })
    if (!this.mounted) return
    tell(result)
    if (!isDone) return
    // Its page goes away as it is, not emptied.
    await delay(0)
    await writing.finish()
  }

  private show(step: PublishingStep): void {
    this.check()
    this.publish(step)
  }

  /** Nothing goes out, or is taken in, under another account. */
  private check(): void {
    if (!this.mounted) throw new Error('Another account has signed in')
  }
}
