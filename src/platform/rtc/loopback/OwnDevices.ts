import { MicrophoneSwitch } from '../MicrophoneSwitch'
import { type RtcDevice, RtcFailure } from '../RtcDriver'

interface News {
  /** The tracks are others than before, without anybody's wish. */
  changed(): void
  lost(device: RtcDevice): void
}

/** Microphone and camera of this device, while a call or meeting needs them. */
export class OwnDevices {
  microphone: MediaStreamTrack | undefined
  camera: MediaStreamTrack | undefined
  private readonly sound = new MicrophoneSwitch(
    async () => {
      this.microphone = await this.open({ audio: true }, () => this.replaceMicrophone())
    },
    (muted) => {
      if (this.microphone) this.microphone.enabled = !muted
    },
    () => this.news.lost('microphone'),
  )
  private isFacingUser = true
  private isReleased = false

  constructor(private readonly news: News) {}

  setMicrophone(on: boolean): Promise<void> {
    return this.sound.set(on)
  }

  async setCamera(on: boolean): Promise<void> {
    if (on === Boolean(this.camera)) return
    this.camera?.stop()
    this.camera = undefined
    if (on) this.camera = await this.open({ video: this.picture() }, () => this.loseCamera())
  }

  /** Many phones open only one camera at a time. */
  async switchCamera(): Promise<void> {
    this.isFacingUser = !this.isFacingUser
    if (!this.camera) return
    await this.setCamera(false)
    await this.setCamera(true)
  }

  release(): void {
    this.isReleased = true
    this.microphone?.stop()
    this.camera?.stop()
    this.microphone = undefined
    this.camera = undefined
  }

  private picture(): MediaTrackConstraints {
    const facingMode = this.isFacingUser ? 'user' : 'environment'
    return { width: 640, height: 480, frameRate: 20, facingMode }
  }

  private async replaceMicrophone(): Promise<void> {
    this.microphone = undefined
    await this.sound.replace()
    this.news.changed()
  }

  private loseCamera(): void {
    this.camera = undefined
    this.news.changed()
    this.news.lost('camera')
  }

  /**
   * The browser does not know when nobody wants the device any more.
   *
   * @param unplugged hears that the device is gone, not that it was closed
   */
  private async open(
    wanted: MediaStreamConstraints,
    unplugged: () => void,
  ): Promise<MediaStreamTrack | undefined> {
    const stream = await navigator.mediaDevices.getUserMedia(wanted).catch((cause) => {
      throw new RtcFailure('client', cause.name, { cause })
    })
    const [track] = stream.getTracks()
    track?.addEventListener('ended', unplugged)
    if (!this.isReleased) return track
    track?.stop()
    return undefined
  }
}
