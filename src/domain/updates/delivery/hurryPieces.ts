import { fastest } from './chooseLane'
import type { Lane } from './Lane'
import type { Job, Piece } from './PieceRequests'

const GRACE_MS = 1_500
const STALLED_AFTER_MS = 1_400
/** How many times as fast another lane has to be before a piece changes over. */
const CLEARLY_FASTER = 3
/** A lane that needs longer for the whole piece than this would not help. */
const MAX_SECONDS = 1 / 0.55

interface Transfer {
  readonly jobs: Iterable<Job>
  readonly lanes: readonly Lane[]
  readonly hasRoom: boolean
  /** Whether everything else waits for this piece. */
  isAwaited(piece: Piece): boolean
  askTwice(lane: Lane, piece: Piece): void
}

/** Moves pieces that come too slowly to faster lanes. */
export function hurryPieces({ jobs, lanes, hasRoom, isAwaited, askTwice }: Transfer): void {
  const now = performance.now()
  for (const job of jobs) {
    const { piece, received } = job
    const isNew = now - job.startedAt < GRACE_MS
    const isOver = job.endedAt !== undefined || job.abort.signal.aborted
    if (piece.isProbe || piece.isAskedTwice || isNew || isOver) continue

    const isStalled = now - job.lastBytesAt >= STALLED_AFTER_MS
    const isUrgent = isStalled || isAwaited(piece)
    if (!isUrgent && received >= piece.length * 0.8) continue

    const rate = (received * 1000) / (now - job.startedAt)
    const lane = fastest(
      lanes
        .filter((other) => other !== job.lane && other.rate > 0 && other.failures === 0)
        .filter((other) => isStalled || isFaster(other, rate, piece)),
    )
    if (!lane) continue
    if (isUrgent && hasRoom) {
      askTwice(lane, piece)
      return
    }
    if (piece.failures === 0 && received < piece.length * 0.6) job.abort.abort()
  }
}

const isFaster = (lane: Lane, rate: number, piece: Piece) =>
  lane.rate > rate * CLEARLY_FASTER && lane.rate * MAX_SECONDS > piece.length
