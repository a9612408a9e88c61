import { reducedMotion } from '@/platform/display'

const DURATION_MS = 600
const COUNT = 25
const GRAVITY = 400
const COLORS = ['#bdbdbd', '#9e9e9e', '#757575', '#90a4ae']

/** Pixels, seconds and radians. */
interface Shard {
  readonly x: number
  readonly y: number
  readonly speedX: number
  readonly speedY: number
  readonly size: number
  readonly color: string
  readonly angle: number
  readonly turn: number
}

/** Something has been deleted: shards fly apart in the middle of the screen and fall. */
export function burstIntoShards(): void {
  if (reducedMotion()) return
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d')
  if (!context) return
  const { innerWidth: width, innerHeight: height } = window
  canvas.width = width * devicePixelRatio
  canvas.height = height * devicePixelRatio
  canvas.style.cssText = 'position:fixed;inset:0;width:100%;height:100%;pointer-events:none'
  document.body.append(canvas)
  context.scale(devicePixelRatio, devicePixelRatio)

  const shards = Array.from({ length: COUNT }, () => aShard(width / 2, height / 2))
  const begin = performance.now()
  const draw = (now: number) => {
    const progress = Math.max(0, (now - begin) / DURATION_MS)
    context.clearRect(0, 0, width, height)
    if (progress >= 1) return
    for (const shard of shards) drawShard(context, shard, progress)
    requestAnimationFrame(draw)
  }
  requestAnimationFrame(draw)
  // Not by the last frame: a hidden page has none.
  setTimeout(() => canvas.remove(), DURATION_MS)
}

function aShard(x: number, y: number): Shard {
  const { random } = Math
  const direction = random() * 2 * Math.PI
  const speed = random() * 200 + 150
  return {
    x: x + (random() - 0.5) * 80,
    y: y + (random() - 0.5) * 40,
    speedX: Math.cos(direction) * speed,
    speedY: Math.sin(direction) * speed - 100,
    size: random() * 8 + 4,
    color: COLORS[Math.floor(random() * COLORS.length)]!,
    angle: random() * 2 * Math.PI,
    turn: (random() - 0.5) * 10,
  }
}

function drawShard(context: CanvasRenderingContext2D, shard: Shard, progress: number): void {
  const seconds = (progress * DURATION_MS) / 1000
  const size = shard.size * (1 - 0.5 * progress)
  context.save()
  context.globalAlpha = 1 - progress
  context.fillStyle = shard.color
  context.translate(
    shard.x + shard.speedX * seconds,
    shard.y + shard.speedY * seconds + GRAVITY * seconds ** 2,
  )
  context.rotate(shard.angle + shard.turn * progress)
  context.beginPath()
  context.moveTo(-size / 2, -size / 3)
  context.lineTo(size / 2, -size / 2)
  context.lineTo(size / 3, size / 2)
  context.lineTo(-size / 3, size / 3)
  context.fill()
  context.restore()
}
