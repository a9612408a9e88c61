import { Notifier } from '@/core/container/Notifier'
import { localized, type Texts } from '@/core/i18n/localized'
import { Timer } from '@/core/utils/Timer'
import { localFiles } from '@/platform/localFiles'
import { openAppSettings } from '@/platform/openAppSettings'
import { MicrophoneRefused } from '@/platform/recording/openMicrophone'
import { SoundRecording } from '@/platform/recording/SoundRecording'
import { recordedM4aDuration } from './recordedM4aDuration'

/** A recorded voice note. Whoever gets it sees to its file. */
export interface VoiceRecordData {
  /** Of an m4a file on this device. */
  readonly path: string
  readonly durationMs: number
}

export interface VoiceRecordState {
  readonly state: 'idle' | 'recording'
  /** Whole seconds; those of the last recording stay until the next one. */
  readonly duration: number
  /** How loud it is now, from 0 to 1. */
  readonly amplitude: number
  /** Why there is no recording, for the user. */
  readonly error?: string
}

type Recording = Pick<SoundRecording, 'seconds' | 'level' | 'start' | 'finish' | 'cancel'>

/** What waits for a press takes its share of the battery. */
const PREPARED_FOR_MS = 30_000
const TICK_MS = 100
const MIN_DURATION_MS = 500
const MAX_SECONDS = 300
const MAX_BYTES = 10 * 1024 * 1024
/** Decibels; what is quieter counts as silence. */
const QUIETEST = -60

const silent: VoiceRecordState = { state: 'idle', duration: 0, amplitude: 0 }

/** Records one voice note at a time. */
export class VoiceRecordService extends Notifier<VoiceRecordState> {
  private prepared: Recording | undefined
  private readonly idle = new Timer()
  private isStarting = false
  private running: Recording | undefined
  private clock: ReturnType<typeof setInterval> | undefined
  /** A very long recording ends by itself, and waits here until somebody asks for it. */
  private ended: Promise<VoiceRecordData | undefined> | undefined

  constructor(private readonly open: () => Recording = () => new SoundRecording()) {
    super(silent)
  }

  /** The user may speak soon: the first words must not wait for what can be opened now. */
  prepare(): void {
    this.idle.start(PREPARED_FOR_MS, () => this.release())
    try {
      this.prepared ??= this.open()
    } catch (error) {
      // The press tells the user.
      console.debug('[VoiceRecord] Not prepared:', error)
    }
  }

  /** The user writes again. */
  release(): void {
    this.idle.stop()
    this.prepared?.cancel()
    this.prepared = undefined
  }

  /**
   * True when it records; else `state.error` may tell why not.
   * @param isWanted asked when the microphone is there: the user may have been asked for it meanwhile
   */
  async startRecording(isWanted: () => boolean): Promise<boolean> {
    if (this.isStarting || this.running || this.ended) return false
    this.isStarting = true
    this.publish(silent)
    let recording: Recording | undefined
    try {
      recording = this.prepared ?? this.open()
      this.prepared = undefined
      await recording.start()
      if (isWanted() && this.mounted) this.follow(recording)
      else recording.cancel()
    } catch (error) {
      console.debug('[VoiceRecord] Start error:', error)
      recording?.cancel()
      this.publish({ ...silent, error: localized(reasonOf(error)) })
    }
    this.isStarting = false
    return this.running !== undefined
  }

  /**
   * The finished note. Without one, `state.error` tells why, unless the next one has begun: that may
   * happen as soon as this was called.
   */
  stopRecording(): Promise<VoiceRecordData | undefined> {
    const note = this.ended ?? this.finish()
    this.ended = undefined
    return note
  }

  async cancelRecording(): Promise<void> {
    if (this.running) {
      this.takeRunning()?.cancel()
      this.rest()
    } else {
      const note = await this.stopRecording()
      if (note) await localFiles.remove(note.path)
    }
  }

  override dispose(): void {
    this.release()
    this.takeRunning()?.cancel()
    super.dispose()
  }

  private follow(recording: Recording): void {
    this.running = recording
    this.publish({ ...silent, state: 'recording' })
    this.clock = setInterval(() => {
      const duration = Math.floor(recording.seconds)
      const loudness = 1 - recording.level / QUIETEST
      const amplitude = Math.min(Math.max(loudness, 0), 1)
      this.publish({ state: 'recording', duration, amplitude })
      if (duration >= MAX_SECONDS) this.ended = this.finish()
    }, TICK_MS)
  }

  private async finish(): Promise<VoiceRecordData | undefined> {
    const recording = this.takeRunning()
    if (!recording) return undefined
    this.rest()
    try {
      const note = await keep(await recording.finish())
      if (!note) this.rest(tooShort)
      return note
    } catch (error) {
      console.debug('[VoiceRecord] Finish error:', error)
      this.rest(unplayable)
      return undefined
    }
  }

  private takeRunning(): Recording | undefined {
    const { running } = this
    clearInterval(this.clock)
    this.running = undefined
    return running
  }

  private rest(reason?: Texts): void {
    if (this.isStarting || this.running) return
    const { duration } = this.state
    this.publish({ ...silent, duration, error: reason && localized(reason) })
  }
}

/** Nothing when there is too little to hear. */
async function keep(sound: Blob): Promise<VoiceRecordData | undefined> {
  if (sound.size > MAX_BYTES) return undefined
  const durationMs = recordedM4aDuration(await sound.arrayBuffer()) ?? 0
  if (durationMs < MIN_DURATION_MS) return undefined
  const { path } = localFiles.keep(sound, `voice_${Date.now()}.m4a`)
  return { path, durationMs }
}

/** Leads to the settings when only they can help. */
function reasonOf(error: unknown): Texts {
  if (!(error instanceof MicrophoneRefused)) return notStarted
  if (error.isFinal) void openAppSettings()
  return error.isFinal ? forbidden : refused
}

const forbidden = {
  zhCN: '麦克风权限被拒绝，请在设置中开启',
  zhTW: '麥克風權限被拒絕，請在設定中開啟',
  en: 'Microphone permission was denied. Enable it in settings',
}
const refused = {
  zhCN: '需要麦克风权限才能录音',
  zhTW: '需要麥克風權限才能錄音',
  en: 'Microphone permission is required to record audio',
}
const notStarted = { zhCN: '录音启动失败', zhTW: '錄音啟動失敗', en: 'Failed to start recording' }
const tooShort = {
  zhCN: '有效录音太短，请按住再说一次',
  zhTW: '有效錄音太短，請按住再說一次',
  en: 'Recording too short. Hold and try again.',
}
const unplayable = {
  zhCN: '这段录音无法播放，未发送',
  zhTW: '這段錄音無法播放，未傳送',
  en: 'The recording could not be played and was not sent.',
}
