import { Notifier } from '@/core/container/Notifier'
import type { Ref } from '@/core/container/Ref'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { Deferred } from '@/core/utils/Deferred'
import { type Guard, Guards } from '@/core/utils/Guard'
import { Timer } from '@/core/utils/Timer'
import type { VoiceRecordData } from '@/domain/voice/VoiceRecordService'
import { voiceRecordProvider } from '@/domain/voice/voiceRecordProvider'
import { voiceTranscriptionProvider } from '@/domain/voice/voiceTranscriptionProvider'
import { callServiceProvider, isCallUnderWay } from '@/features/notBuiltYet/calls'
import { hapticTick } from '@/platform/haptics'
import { lifecycle } from '@/platform/lifecycle'
import { localFiles } from '@/platform/localFiles'
import { composerProvider } from '../composerProvider'

/** What becomes of a note, by where the finger is lifted. */
export type VoiceRelease = 'send' | 'cancel' | 'transcribe' | 'outside'

export interface HoldToTalkState {
  /** Somebody speaks, and this would happen if they stopped now. */
  readonly release?: VoiceRelease
  /** It goes on without being held, until another click. */
  readonly isLocked?: boolean
  /** The last note is being turned into text. */
  readonly draft?: 'recognizing' | 'failed'
}

/** A shorter touch was a mistake. */
const HOLD_AFTER = 100

/** Speaking into the composer: from the press to a note that is sent, written out or dropped. */
export class HoldToTalkNotifier extends Notifier<HoldToTalkState> {
  private readonly press = new Timer()
  private readonly notes = new Guards(() => this.mounted)
  private isBusy = false
  private ending = new Deferred<VoiceRelease>()
  /** The text of the note, or else whether the note itself goes out. */
  private draft = new Deferred<string | boolean>()
  private readonly unfollow: () => void

  constructor(
    private readonly ref: Ref,
    private readonly chatId: string,
  ) {
    super({})
    this.recorder.prepare()
    this.unfollow = lifecycle.listen((state) => {
      if (state !== 'resumed') this.interrupt()
    })
  }

  override dispose(): void {
    this.unfollow()
    this.interrupt()
    this.recorder.release()
    super.dispose()
  }

  /** A finger has come down on the button. */
  hold(): void {
    if (!this.isBusy) this.press.start(HOLD_AFTER, () => void this.talk())
  }

  /** Lifted here, the finger would do this. */
  aim(release: VoiceRelease): void {
    if (!this.state.release || this.state.release === release) return
    this.publish({ ...this.state, release })
    if (release === 'cancel' || release === 'transcribe') hapticTick('selection')
  }

  lift(release: VoiceRelease): void {
    this.press.stop()
    this.ending.resolve(release)
  }

  /** For those who cannot hold: one click begins, the next one sends. */
  click(): void {
    if (this.state.isLocked) {
      this.lift('send')
      return
    }
    this.press.stop()
    if (!this.isBusy) void this.talk()
    if (this.state.release) this.publish({ release: 'send', isLocked: true })
  }

  /** The user waits no longer for the text. */
  endDraft(decision: { sendsAudio: boolean }): void {
    this.draft.resolve(decision.sendsAudio)
  }

  /** The user is somewhere else: nothing goes out that they do not see. */
  interrupt(): void {
    this.notes.cancelAll()
    this.lift('cancel')
    this.endDraft({ sendsAudio: false })
  }

  private get recorder() {
    return this.ref.notifier(voiceRecordProvider)
  }

  private get composer() {
    return this.ref.notifier(composerProvider(this.chatId))
  }

  private async talk(): Promise<void> {
    if (isCallUnderWay(this.ref.read(callServiceProvider).state)) {
      AppSnackBar.show(localized(inCall))
      return
    }
    this.isBusy = true
    try {
      await this.makeNote(this.notes.newest())
    } finally {
      this.isBusy = false
      if (this.mounted) this.recorder.prepare()
    }
  }

  private async makeNote(guard: Guard): Promise<void> {
    this.ending = new Deferred()
    this.publish({ release: 'send' })
    const isHeld = () => !guard.stale && this.state.release !== undefined
    const started = this.recorder.startRecording(isHeld)
    void started.then((isRecording) => {
      if (isRecording) hapticTick('selection')
      else this.lift('send')
    })
    const release = await this.ending.promise
    this.publish({})

    const isWanted = !guard.stale && (release === 'send' || release === 'transcribe')
    if (!(await started)) return isWanted ? this.explain(guard) : undefined
    if (!isWanted) return this.recorder.cancelRecording()
    const note = await this.recorder.stopRecording()
    if (!note) return this.explain(guard)
    const isSent = release === 'send' ? !guard.stale : await this.writeOut(note, guard)
    if (isSent) this.composer.sendVoice(note)
    else await localFiles.remove(note.path)
  }

  private explain(guard: Guard): void {
    if (!guard.stale) AppSnackBar.show(this.recorder.state.error ?? localized(notReady))
  }

  /** Puts the words into the field. True when the note itself shall go out instead. */
  private async writeOut({ path }: VoiceRecordData, guard: Guard): Promise<boolean> {
    if (guard.stale) return false
    const draft = new Deferred<string | boolean>()
    this.draft = draft
    this.publish({ draft: 'recognizing' })
    this.ref
      .read(voiceTranscriptionProvider)
      .draft(path, guard.signal)
      .then(draft.resolve, () => {
        if (!guard.stale) this.publish({ draft: 'failed' })
      })
    const decision = await draft.promise
    guard.cancel()
    this.publish({})
    if (typeof decision === 'boolean') return decision
    this.composer.insertTranscript(decision)
    return false
  }
}

const inCall = {
  zhCN: '通话中无法录制语音',
  zhTW: '通話中無法錄製語音',
  en: 'You cannot record during a call.',
}
const notReady = {
  zhCN: '还未开始录音，请按住再说一次',
  zhTW: '還未開始錄音，請按住再說一次',
  en: 'Microphone not ready. Hold and try again.',
}
