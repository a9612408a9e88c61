import { videoElement } from './touchedElements'

export interface VideoState {
  /** Length and size are known; it can be played. */
  readonly initialized: boolean
  readonly playing: boolean
  readonly buffering: boolean
  readonly completed: boolean
  /** Milliseconds. */
  readonly position: number
  /** Milliseconds; 0 while unknown. */
  readonly duration: number
  readonly width: number
  readonly height: number
  readonly error?: string
}

const watched = [
  ...['loadedmetadata', 'durationchange', 'resize', 'timeupdate', 'seeking', 'seeked', 'ended'],
  ...['play', 'playing', 'pause', 'waiting', 'canplay', 'error'],
]

/** One video and its element, which a view puts where it is to be seen. */
export class VideoController {
  readonly element = videoElement()
  private readonly listeners = new Set<() => void>()
  private readonly endings: (() => void)[] = []
  private readonly ended = new AbortController()
  private initialization: Promise<void> | undefined
  private current: VideoState | undefined

  /** @param kind whether it plays over the network or from bytes of this device */
  constructor(
    readonly url: string,
    readonly kind: 'network' | 'file',
  ) {
    const { element } = this
    element.playsInline = true
    element.preload = 'auto'
    for (const event of watched) {
      element.addEventListener(event, () => this.changed(), { signal: this.ended.signal })
    }
  }

  /** Plays bytes of this device. */
  static ofFile(bytes: Blob): VideoController {
    const url = URL.createObjectURL(bytes)
    const video = new VideoController(url, 'file')
    video.onDispose(() => URL.revokeObjectURL(url))
    return video
  }

  /** After the end it stays as it was last. */
  get state(): VideoState {
    this.current ??= read(this.element)
    return this.current
  }

  get disposed(): boolean {
    return this.ended.signal.aborted
  }

  /** Called on every change of the state. */
  listen(listener: () => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Opens the video; fails when it cannot be played. All callers share one opening. */
  initialize(): Promise<void> {
    this.initialization ??= this.open()
    return this.initialization
  }

  play(): Promise<void> {
    return this.element.play()
  }

  pause(): void {
    this.element.pause()
  }

  /** @param position milliseconds */
  async seekTo(position: number): Promise<void> {
    this.element.currentTime = position / 1000
    await firstEvent(this.element, ['seeked', 'emptied', 'error'])
  }

  /** Runs once, after the video has ended for good. */
  onDispose(ending: () => void): void {
    this.endings.push(ending)
  }

  dispose(): void {
    if (this.disposed) return
    this.current = read(this.element)
    this.ended.abort()
    this.listeners.clear()
    this.element.pause()
    this.element.removeAttribute('src')
    // Only this lets go of the connection and the decoder.
    this.element.load()
    for (const ending of this.endings.splice(0)) ending()
  }

  private async open(): Promise<void> {
    const { element } = this
    element.src = this.url
    const event = await firstEvent(element, ['loadedmetadata', 'error', 'emptied'])
    if (event !== 'loadedmetadata') throw new Error(this.state.error ?? 'The video was closed')
  }

  private changed(): void {
    this.current = undefined
    for (const listener of [...this.listeners]) listener()
  }
}

function firstEvent(element: HTMLElement, names: readonly string[]): Promise<string> {
  const stop = new AbortController()
  return new Promise((resolve) => {
    const happened = ({ type }: Event) => {
      stop.abort()
      resolve(type)
    }
    for (const name of names) element.addEventListener(name, happened, stop)
  })
}

function read(element: HTMLVideoElement): VideoState {
  const { HAVE_METADATA, HAVE_FUTURE_DATA } = HTMLMediaElement
  const initialized = element.readyState >= HAVE_METADATA
  const { error } = element
  return {
    initialized,
    playing: !element.paused && !element.ended,
    buffering: !element.paused && !element.ended && element.readyState < HAVE_FUTURE_DATA,
    completed: element.ended,
    position: element.currentTime * 1000,
    duration: Number.isFinite(element.duration) ? element.duration * 1000 : 0,
    width: element.videoWidth,
    height: element.videoHeight,
    error: error ? error.message || `Video error ${error.code}` : undefined,
  }
}
