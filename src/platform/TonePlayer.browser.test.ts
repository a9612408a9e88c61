import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { TonePlayer } from './TonePlayer'

const TONE = '/assets/sounds/drop.wav'

/** As on an iPhone, whatever engine runs the test. */
function letOnlyTouchedElementsPlay() {
  const { load, play } = HTMLMediaElement.prototype
  const touched = new Set<HTMLMediaElement>()
  vi.spyOn(HTMLMediaElement.prototype, 'load').mockImplementation(function (
    this: HTMLMediaElement,
  ) {
    if (window.event?.type === 'keydown') touched.add(this)
    load.call(this)
  })
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (
    this: HTMLMediaElement,
  ) {
    if (!touched.has(this)) throw new DOMException('Not touched', 'NotAllowedError')
    await play.call(this)
  })
}

afterEach(() => vi.restoreAllMocks())

test('after the first touch tones sound by themselves, also over one another', async () => {
  letOnlyTouchedElementsPlay()
  const [messages, ringing] = [new TonePlayer(), new TonePlayer()]
  await expect(messages.play(TONE)).rejects.toThrow('Not touched')
  await userEvent.keyboard('a')
  await messages.play(TONE)
  await ringing.play(TONE, { loops: true })
  ringing.stop()
  await messages.play(TONE)
  messages.stop()
})
