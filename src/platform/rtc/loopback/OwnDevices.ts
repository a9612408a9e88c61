import { MicrophoneSwitch } from '../MicrophoneSwitch'
import { RtcFailure } from '../RtcDriver'

/** Microphone and camera of this device, while a call or meeting needs them. */
export class OwnDevices {
  microphone: MediaStreamTrack | undefined
  camera: MediaStreamTrack | undefined
  private readonly sound = new MicrophoneSwitch(
    async () => {
      this.microphone = await this.open({ audio: true })
    },
    (muted) => {
      if (this.microphone) this.microphone.enabled = !muted
    },
  )
  private isFacingUser = true
  private isReleased = false

  setMicrophone(on: boolean): Promise<void> {
    return this.sound.set(on)
  }

  async setCamera(on: boolean): Promise<void> {
    if (on === Boolean(this.camera)) return
    this.camera?.stop()
    this.camera = undefined
    if (on) this.camera = await this.open({ video: this.picture() })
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

  /** The browser does not know when nobody wants the device any more. */
  private async open(wanted: MediaStreamConstraints): Promise<MediaStreamTrack | undefined> {
    const stream = await navigator.mediaDevices.getUserMedia(wanted).catch((cause) => {
      throw new RtcFailure('client', cause.name, { cause })
    })
    const [track] = stream.getTracks()
    if (!this.isReleased) return track
    track?.stop()
    return undefined
  }
}
