import { fastest } from './chooseLane'
import type { Lane } from './Lane'
import type { Job, Piece, PieceRequests } from './PieceRequests'

const GRACE_MS = 1_500
const STALLED_AFTER_MS = 1_400
/** How many times as fast another lane has to be before a piece changes over. */
const CLEARLY_FASTER = 3
/** A lane that needs longer for the whole piece would not help. */
const MAX_SECONDS = 1 / 0.55

interface Transfer {
  readonly requests: PieceRequests
  readonly lanes: readonly Lane[]
  /** Of the package. */
  readonly size: number
  /** Whether everything else waits for this piece. */
  readonly isAwaited: (piece: Piece) => boolean
}

/** Moves pieces that come too slowly to faster lanes. */
export function hurryPieces({ requests, lanes, size, isAwaited }: Transfer): void {
  for (const job of requests.running) {
    const { piece, received } = job
    if (!mayBeHurried(job) || requests.runningFor(piece).length > 1) continue

    const isStalled = performance.now() - job.lastBytesAt >= STALLED_AFTER_MS
    const isUrgent = isStalled || isAwaited(piece)
    if (!isUrgent && received >= piece.length * 0.8) continue

    const others = lanes.filter((lane) => lane !== job.lane && lane.rate > 0 && lane.failures === 0)
    const lane = fastest(isStalled ? others : others.filter((other) => isFaster(other, job)))
    if (!lane) continue
    if (isUrgent && requests.hasRoom) {
      requests.start(lane, piece, size)
      return
    }
    if (piece.failures === 0 && received < piece.length * 0.6) job.abort.abort()
  }
}

const mayBeHurried = ({ piece, startedAt, endedAt, abort }: Job) =>
  !piece.isProbe &&
  performance.now() - startedAt >= GRACE_MS &&
  endedAt === undefined &&
  !abort.signal.aborted

function isFaster(lane: Lane, { piece, received, startedAt }: Job): boolean {
  const rate = (received * 1000) / (performance.now() - startedAt)
  return lane.rate > rate * CLEARLY_FASTER && lane.rate * MAX_SECONDS > piece.length
}
