import { Notifier } from '@/core/container/Notifier'
import { Timer } from '@/core/utils/Timer'
import { reducedMotion } from '@/platform/display'
import { type GifDrawing, UnplayableGif } from '@/platform/gif/GifDrawing'
import { isUnanswered } from '@/platform/http'
import { lifecycle as appLifecycle, type Lifecycle } from '@/platform/lifecycle'
import { type GifMoment, GifTimeline } from './GifTimeline'

export type GifState =
  | { readonly status: 'loading' }
  /** The file could not be had. */
  | { readonly status: 'failed'; readonly isUnanswered: boolean }
  /** The file is there, but only the engine may know what to do with it. */
  | { readonly status: 'unplayable' }
  | { readonly status: 'shown'; readonly element: HTMLCanvasElement; readonly isEnded: boolean }

export interface GifOptions {
  /** The signal ends when nobody wants to see it any more. */
  readonly open: (wanted: AbortSignal) => Promise<GifDrawing>
  /** Milliseconds since the GIF was sent, by the clock that everybody shares. */
  readonly elapsed: () => number
  readonly playsOnce: boolean
  /** Otherwise those who want little movement see a still picture. */
  readonly alwaysMoves: boolean
}

/** A clock that is years late is set soon; no timer runs for years. */
const LONGEST_PAUSE_MS = 60_000

/** Shows the frame that is due, as long as somebody looks. */
export class GifPlayer extends Notifier<GifState> {
  private readonly timer = new Timer()
  private readonly ending = new AbortController()
  private readonly stopListening: () => void
  private gif: { drawing: GifDrawing; timeline: GifTimeline; frame?: number } | undefined
  private viewers = 0
  private isBusy = false

  constructor(
    private readonly options: GifOptions,
    private readonly lifecycle: Lifecycle = appLifecycle,
  ) {
    super({ status: 'loading' })
    this.stopListening = lifecycle.listen(() => this.wake())
  }

  /** Somebody looks at it, until they call what this answers. */
  watch(): () => void {
    this.viewers++
    this.wake()
    return () => {
      this.viewers--
      this.wake()
    }
  }

  retry(): void {
    this.publish({ status: 'loading' })
    this.wake()
  }

  /** The server can be heard again. */
  reconnected(): void {
    if (this.state.status === 'failed' && this.state.isUnanswered) this.retry()
  }

  /** Something has changed: whether it is seen, or the clock. */
  wake(): void {
    this.timer.stop()
    if (this.isActive && !this.isBusy) void this.play()
  }

  override dispose(): void {
    super.dispose()
    this.stopListening()
    this.timer.stop()
    this.ending.abort()
    this.close()
  }

  private get isActive(): boolean {
    const { status } = this.state
    const canPlay = status === 'loading' || status === 'shown'
    return this.mounted && canPlay && this.viewers > 0 && this.lifecycle.state === 'resumed'
  }

  private async play(): Promise<void> {
    this.isBusy = true
    try {
      await this.load()
      if (this.isActive) await this.showDue()
    } catch (error) {
      console.debug('[Media] GIF not played:', error instanceof Error ? error.message : error)
      this.close()
      const isUnplayable = error instanceof UnplayableGif
      this.publish(
        isUnplayable
          ? { status: 'unplayable' }
          : { status: 'failed', isUnanswered: isUnanswered(error) },
      )
    }
    this.isBusy = false
    if (this.isActive) this.waitForNext()
  }

  private async load(): Promise<void> {
    if (this.gif) return
    const drawing = await this.options.open(this.ending.signal)
    if (this.mounted) this.gif = { drawing, timeline: new GifTimeline(drawing.frameEnds) }
    else drawing.close()
  }

  private close(): void {
    this.gif?.drawing.close()
    this.gif = undefined
  }

  private async showDue(): Promise<void> {
    const { gif } = this
    if (!gif) return
    const { frame, isEnded } = this.due(gif.timeline)
    if (frame !== gif.frame) await gif.drawing.show(frame)
    gif.frame = frame
    this.show(gif.drawing.element, isEnded)
  }

  private show(element: HTMLCanvasElement, isEnded: boolean): void {
    const { state } = this
    if (state.status === 'shown' && state.isEnded === isEnded) return
    this.publish({ status: 'shown', element, isEnded })
  }

  /** Drawing takes its time: the next frame may be due already. */
  private waitForNext(): void {
    if (!this.gif) return
    const { frame, wait } = this.due(this.gif.timeline)
    const pause = frame === this.gif.frame ? wait : 0
    if (pause === undefined) return
    this.timer.start(Math.min(pause, LONGEST_PAUSE_MS), () => this.wake())
  }

  private due(timeline: GifTimeline): GifMoment {
    const { elapsed, playsOnce, alwaysMoves } = this.options
    const moment = timeline.at(elapsed(), playsOnce)
    const isStill = !alwaysMoves && !moment.isEnded && reducedMotion()
    return isStill ? { ...moment, frame: 0, wait: playsOnce ? moment.wait : undefined } : moment
  }
}
