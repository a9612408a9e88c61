import type { AnimationItem, LottiePlayer } from 'lottie-web'
import { delay } from '@/core/utils/delay'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { http } from '@/platform/http'

/** Shows every drawing at its best; some begin with next to nothing. */
const STILL_AT = 0.4

/** How long drawings may take before the page gets its turn. */
const SLICE_MS = 8

const turns = new SerialQueue()
let sliceEnd = 0

const texts = new Map<string, Promise<string>>()

/** Draws an animation of the client's own into an element; it stands still until it is played. */
export async function drawAnimation(
  container: Element,
  asset: string,
  signal: AbortSignal,
): Promise<AnimationItem | undefined> {
  const [{ default: player }, text] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    read(asset),
  ])
  return turns.run(async () => {
    await breathe()
    return signal.aborted ? undefined : draw(player, container, text)
  })
}

/** Many drawings may begin at once, as in a panel that opens: taps and frames come in between. */
async function breathe(): Promise<void> {
  if (performance.now() < sliceEnd) return
  await delay(0)
  sliceEnd = performance.now() + SLICE_MS
}

function draw(player: LottiePlayer, container: Element, text: string): AnimationItem {
  const animation = player.loadAnimation({
    container,
    loop: true,
    autoplay: false,
    // The player writes into the data, so each drawing needs its own.
    animationData: JSON.parse(text),
  })
  // Whole frames are enough, and half the work.
  animation.setSubframe(false)
  return animation
}

/** For where nothing may move. */
export function showStill(animation: AnimationItem): void {
  animation.goToAndStop(animation.totalFrames * STILL_AT, true)
}

function read(asset: string): Promise<string> {
  const known = texts.get(asset)
  if (known) return known
  const text = fetchText(asset)
  texts.set(asset, text)
  text.catch(() => texts.delete(asset))
  return text
}

async function fetchText(asset: string): Promise<string> {
  const reply = await http({ method: 'GET', url: `/${asset}` })
  if (reply.status !== 200) throw new Error(`Status ${reply.status}`)
  return reply.text()
}
