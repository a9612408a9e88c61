import type { HotUpdateProgress } from '../HotUpdateSdkAdapter'
import { UpdateTransferRate } from './UpdateTransferRate'

const REPORT_EVERY_MS = 120
const KIB = 1024
const MIB = KIB * KIB

const noBytes = { receivedBytes: 0, totalBytes: 0, bytesPerSecond: 0, speedLabel: '' }

/** Tells how far an update has come, not more often than anybody could see. */
export class UpdateProgress {
  private readonly rate = new UpdateTransferRate()
  private toldAt = Number.NEGATIVE_INFINITY
  private received = 0
  /** What came from the installed package says nothing about the network. */
  private reused = 0

  constructor(private readonly tell: (progress: HotUpdateProgress) => void) {}

  prepare(): void {
    this.tell({ ...noBytes, phase: 'preparing', fraction: 0, message: 'preparing_apk_download' })
  }

  readonly reuse = (bytes: number): void => {
    this.reused += bytes
  }

  /** The total is below 1 while nobody knows it. */
  readonly receive = (received: number, total: number): void => {
    const hasStartedAnew = received < this.received
    if (hasStartedAnew) this.reused = 0
    this.received = received
    const now = performance.now()
    const isWhole = total > 0 && received === total
    if (!isWhole && now - this.toldAt < REPORT_EVERY_MS) return
    this.toldAt = now
    const bytesPerSecond = this.rate.record(Math.max(received - this.reused, 0), now)
    this.tell({
      phase: 'downloading',
      receivedBytes: received,
      totalBytes: total,
      bytesPerSecond,
      speedLabel: isWhole ? '' : speedLabel(bytesPerSecond),
      fraction: total > 0 ? received / total : undefined,
      message: isWhole ? 'verifying_apk' : 'downloading_apk',
    })
  }

  handOver(): void {
    const message = 'awaiting_system_install_confirmation'
    this.tell({ ...noBytes, phase: 'applyingPatch', fraction: 1, message })
  }
}

function speedLabel(rate: number): string {
  if (rate <= 0) return ''
  if (rate < KIB) return `${rate} B/s`
  return rate < MIB ? `${(rate / KIB).toFixed(1)} KB/s` : `${(rate / MIB).toFixed(2)} MB/s`
}
