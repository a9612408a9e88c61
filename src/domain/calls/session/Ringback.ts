import { TonePlayer } from '@/platform/TonePlayer'

const TONE = '/assets/sounds/ringback.wav'

/** What a caller hears until somebody answers. */
export class Ringback {
  private player: TonePlayer | undefined

  start(): void {
    if (this.player) return
    this.player = new TonePlayer()
    // Engines refuse it before the first touch, and when it ends before it has begun.
    this.player.play(TONE, { loops: true }).catch(() => {})
  }

  stop(): void {
    this.player?.stop()
    this.player = undefined
  }
}
