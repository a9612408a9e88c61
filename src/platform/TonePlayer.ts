import { idleTones } from './touchedElements'

/** Plays one short sound at a time, once or over and over. */
export class TonePlayer {
  private element: HTMLAudioElement | undefined

  /** Done when it has begun. Fails when the engine refuses, as it does before the first touch. */
  async play(address: string, { loops = false } = {}): Promise<void> {
    this.stop()
    const element = idleTones.pop() ?? new Audio()
    this.element = element
    element.src = address
    element.loop = loops
    await element.play()
  }

  stop(): void {
    if (!this.element) return
    this.element.pause()
    idleTones.push(this.element)
    this.element = undefined
  }
}
