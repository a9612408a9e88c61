/** Plays one short sound at a time, once or over and over. */
export class TonePlayer {
  private element: HTMLAudioElement | undefined

  /** Done when it has begun. Fails when the engine refuses, as it does before the first touch. */
  async play(address: string, { loops = false } = {}): Promise<void> {
    this.stop()
    this.element = new Audio(address)
    this.element.loop = loops
    await this.element.play()
  }

  stop(): void {
    this.element?.pause()
    this.element = undefined
  }
}
