import { Timer } from '@/core/utils/Timer'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { isSessionRefused } from '@/domain/rtc/isSessionRefused'
import { RtcTimeout } from '@/domain/rtc/RtcTimeout'
import { rtcRenewalDelay } from '@/domain/rtc/rtcCredentials'
import type { RtcCredentials } from '@/platform/rtc/RtcDriver'
import type { MeetingJoinResult } from '../MeetingJoinResult'
import { returnPause } from './returnPause'

interface Ways {
  ask(): Promise<ApiResponse<MeetingJoinResult>>
  apply(credentials: RtcCredentials): Promise<void>
  renewed(): void
  /** The server could not give any. The old ones still hold, and it is asked again. */
  missed(): void
  refused(): void
  timedOut(): void
  /** The room did not take them. */
  failed(): void
}

/** Gets a new pass into the room before the old one ends. */
export class PassRenewal {
  private readonly next = new Timer()
  private isRenewing = false
  private isOver = false
  private misses = 0

  constructor(private readonly ways: Ways) {}

  /** Without an end nothing is planned. */
  plan(expiresAt: Date | undefined): void {
    this.next.stop()
    if (expiresAt) this.next.start(rtcRenewalDelay(expiresAt), () => this.renew())
  }

  /** Whoever asks while one runs gets that one. */
  async renew(): Promise<void> {
    if (this.isRenewing || this.isOver) return
    this.isRenewing = true
    this.next.stop()
    const answer = await this.ways.ask()
    if (!this.isOver) await this.take(answer)
    this.isRenewing = false
  }

  stop(): void {
    this.isOver = true
    this.next.stop()
  }

  private async take(answer: ApiResponse<MeetingJoinResult>): Promise<void> {
    const { code, data } = answer
    if (code === 0 && data?.userSig) return this.apply(data)
    console.debug('[Meeting] renew token failed:', answer.message)
    if (isSessionRefused(answer)) return this.ways.refused()
    this.misses++
    this.next.start(returnPause(this.misses) * 1_000, () => this.renew())
    this.ways.missed()
  }

  private async apply({ userSig, privateMapKey, expiresAt }: MeetingJoinResult): Promise<void> {
    try {
      await this.ways.apply({ token: userSig, privateMapKey })
    } catch (error) {
      if (this.isOver) return
      console.debug('[Meeting] renew token error:', String(error))
      return error instanceof RtcTimeout ? this.ways.timedOut() : this.ways.failed()
    }
    if (this.isOver) return
    this.misses = 0
    this.plan(expiresAt)
    this.ways.renewed()
  }
}
