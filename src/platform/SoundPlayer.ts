export interface SoundNews {
  /** Milliseconds. */
  readonly position: number
  /** Milliseconds; 0 while unknown. */
  readonly duration: number
  readonly isPlaying: boolean
  /** Played to the end, or broken on the way. */
  readonly isOver: boolean
}

/** Plays one sound at a time. */
export class SoundPlayer {
  private readonly element = new Audio()
  private address = ''

  /** @param tell hears of every change */
  constructor(tell: (news: SoundNews) => void) {
    const { element } = this
    for (const event of ['play', 'pause', 'timeupdate', 'durationchange', 'ended', 'error']) {
      element.addEventListener(event, () => {
        if (this.address) tell(newsOf(element))
      })
    }
  }

  /** Done when it has begun; fails when it cannot be played. */
  async play(sound: Blob | string): Promise<void> {
    this.stop()
    this.address = typeof sound === 'string' ? sound : URL.createObjectURL(sound)
    this.element.src = this.address
    await this.element.play()
  }

  pause(): void {
    this.element.pause()
  }

  /** Goes on where it was paused. */
  resume(): Promise<void> {
    return this.element.play()
  }

  /**
   * Call it inside the tap that wants a sound, too: iPhones let only an element play after a download
   * that has been used in a tap.
   */
  stop(): void {
    const { address } = this
    this.address = ''
    this.element.pause()
    this.element.removeAttribute('src')
    this.element.load()
    if (address.startsWith('blob:')) URL.revokeObjectURL(address)
  }
}

function newsOf({ currentTime, duration, paused, ended, error }: HTMLAudioElement): SoundNews {
  const isOver = ended || error !== null
  return {
    position: currentTime * 1000,
    duration: Number.isFinite(duration) ? duration * 1000 : 0,
    isPlaying: !paused && !isOver,
    isOver,
  }
}
