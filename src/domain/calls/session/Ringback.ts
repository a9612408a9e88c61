import { TonePlayer } from '@/platform/TonePlayer'

const TONE = '/assets/sounds/ringback.wav'

/** What a caller hears until somebody answers. */
export class Ringback {
  private player: TonePlayer | undefined

  start(): void {
    if (this.player) return
    this.player = new TonePlayer()
    this.player.play(TONE, { loops: true }).catch((error) => {
      console.debug('[CallService] No ringback:', error.name)
    })
  }

  stop(): void {
    this.player?.stop()
    this.player = undefined
  }
}
