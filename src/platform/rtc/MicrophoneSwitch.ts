/** Opens the microphone once and mutes it afterwards, also when that is asked while it still opens. */
export class MicrophoneSwitch {
  private opening: Promise<void> | undefined
  private isOn = false

  constructor(
    private readonly open: () => Promise<void>,
    private readonly mute: (muted: boolean) => Promise<void> | void,
    /** It was unplugged, and there is no other one. */
    private readonly lost: () => void,
  ) {}

  /** After it was unplugged: opens another one, unless the user is silent anyway. */
  async replace(): Promise<void> {
    this.opening = undefined
    await this.set(this.isOn).catch(() => this.lost())
  }

  async set(on: boolean): Promise<void> {
    this.isOn = on
    if (!on && !this.opening) return
    this.opening ??= this.open()
    try {
      await this.opening
    } catch (error) {
      this.opening = undefined
      throw error
    }
    await this.mute(!this.isOn)
  }
}
