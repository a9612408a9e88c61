import { localized } from '@/core/i18n/localized'
import { delay } from '@/core/utils/delay'
import { Guard, Guards } from '@/core/utils/Guard'
import { SerialQueue } from '@/core/utils/SerialQueue'
import type { AudioRouteType, CallSpeaker } from '@/platform/callSpeaker'
import type { CallServiceState } from '../CallServiceState'
import { callTexts } from '../callTexts'

const CHANGE_LIMIT_MS = 4_000
const LOOKS = 12
const LOOK_PAUSE_MS = 150
const LOOK_LIMIT_MS = 250

/** Where one call is heard: at the ear, with pictures from the loudspeaker, or as the user chose. */
export class CallSound {
  private choice: boolean | undefined
  private route: AudioRouteType | undefined
  private readonly life = new Guard()
  private readonly writes = new Guards(() => !this.life.stale)
  private readonly turns = new SerialQueue()
  private isChanging = false
  private readonly stopListening: () => void

  constructor(
    private readonly isVideo: boolean,
    private readonly speaker: CallSpeaker,
    private readonly changed: (part: Partial<CallServiceState>) => void,
  ) {
    this.stopListening = speaker.listen((route) => this.follow(route))
  }

  get isLoud(): boolean {
    return !this.speaker.canChoose() || (this.choice ?? this.isVideo)
  }

  /** A failure costs nobody the call. */
  async apply(): Promise<void> {
    try {
      await this.write()
    } catch (error) {
      console.debug('[CallService] Set audio route failed:', error)
    }
  }

  async toggle(): Promise<void> {
    if (!this.speaker.canChoose() || this.isChanging || this.hasHeadset) return
    const before = this.choice
    this.isChanging = true
    this.changed({ isAudioRouteChanging: true, audioRouteError: undefined })
    try {
      await this.look()
      if (!this.hasHeadset) await this.change()
    } catch (error) {
      console.debug('[CallService] Speaker switch failed:', error)
      this.choice = before
      this.writes.cancelAll()
      this.changed({ audioRouteError: localized(callTexts.noRoute) })
    }
    this.isChanging = false
    this.changed({ isAudioRouteChanging: false })
  }

  end(): void {
    if (this.life.stale) return
    this.life.cancel()
    this.stopListening()
    if (this.speaker.canChoose()) void this.turns.run(() => this.speaker.release())
  }

  private get hasHeadset(): boolean {
    return this.route !== undefined && this.route !== 'speakerPhone' && this.route !== 'earpiece'
  }

  private async change(): Promise<void> {
    const wanted = this.route ? this.route !== 'speakerPhone' : !this.isLoud
    this.choice = wanted
    await inTime(CHANGE_LIMIT_MS, this.write())
    for (let looks = 1; looks <= LOOKS; looks++) {
      await this.look()
      if (this.life.stale || this.hasHeadset || this.route === routeFor(wanted)) return
      if (looks < LOOKS) await delay(LOOK_PAUSE_MS)
    }
    throw new Error('The audio route did not change')
  }

  /** The newest wish alone reaches the device, and none while a headset is in use. */
  private write(): Promise<void> {
    const guard = this.writes.newest()
    return this.turns.run(async () => {
      if (guard.stale || !this.speaker.canChoose() || this.hasHeadset) return
      await this.speaker.setLoud(this.isLoud)
    })
  }

  /** What the device tells by itself meanwhile is newer. */
  private async look(): Promise<void> {
    const before = this.route
    const route = await Promise.race([this.speaker.route(), delay(LOOK_LIMIT_MS)])
    if (route && this.route === before) this.follow(route)
  }

  private follow(route: AudioRouteType): void {
    if (this.life.stale || route === this.route) return
    this.route = route
    this.changed({ audioRoute: route, isSpeakerOn: route === 'speakerPhone' })
  }
}

const routeFor = (isLoud: boolean): AudioRouteType => (isLoud ? 'speakerPhone' : 'earpiece')

async function inTime(limit: number, work: Promise<void>): Promise<void> {
  const isDone = await Promise.race([work.then(() => true), delay(limit)])
  if (!isDone) throw new Error('The device does not answer')
}
