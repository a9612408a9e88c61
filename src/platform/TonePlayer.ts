import { onNextTouch } from './onNextTouch'

/**
 * iPhones let an element play by itself only when it has been used in a touch. So all tones share these:
 * one for messages, one for a call that comes in, one for a call that goes out.
 */
const elements = globalThis.document ? [new Audio(), new Audio(), new Audio()] : []
const idle = [...elements]

if (globalThis.document) {
  onNextTouch(() => {
    for (const element of elements) if (element.paused) element.load()
  })
}

/** Plays one short sound at a time, once or over and over. */
export class TonePlayer {
  private element: HTMLAudioElement | undefined

  /** Done when it has begun. Fails when the engine refuses, as it does before the first touch. */
  async play(address: string, { loops = false } = {}): Promise<void> {
    this.stop()
    const element = idle.pop() ?? new Audio()
    this.element = element
    element.src = address
    element.loop = loops
    await element.play()
  }

  stop(): void {
    if (!this.element) return
    this.element.pause()
    idle.push(this.element)
    this.element = undefined
  }
}
