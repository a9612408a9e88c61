import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { tinyVideo } from '@/testing/tinyVideo'
import { TonePlayer } from './TonePlayer'
import { VideoController } from './VideoController'

const TONE = '/assets/sounds/drop.wav'

/** As on an iPhone, whatever engine runs the test: an element plays only when a touch has used it. */
const touched = new Set<HTMLMediaElement>()
beforeEach(() => {
  const { load, play } = HTMLMediaElement.prototype
  const loading = vi.spyOn(HTMLMediaElement.prototype, 'load')
  loading.mockImplementation(function (this: HTMLMediaElement) {
    if (window.event?.type === 'keydown') touched.add(this)
    load.call(this)
  })
  const playing = vi.spyOn(HTMLMediaElement.prototype, 'play')
  playing.mockImplementation(async function (this: HTMLMediaElement) {
    if (!touched.has(this)) throw new DOMException('Not touched', 'NotAllowedError')
    await play.call(this)
  })
  onTestFinished(() => void vi.restoreAllMocks())
})

test('after the first touch tones sound by themselves, also over one another', async () => {
  const [messages, ringing] = [new TonePlayer(), new TonePlayer()]
  await expect(messages.play(TONE)).rejects.toThrow('Not touched')
  // A finger that has moved something allows nothing.
  window.dispatchEvent(new PointerEvent('pointerup'))
  await userEvent.keyboard('a')
  await messages.play(TONE)
  await ringing.play(TONE, { loops: true })
  ringing.stop()
  await messages.play(TONE)
  messages.stop()
})

test('each touch lets one video begin when it has come', async () => {
  for (let count = 0; count < 2; count++) {
    await userEvent.keyboard('a')
    const video = VideoController.ofFile(tinyVideo())
    await video.initialize()
    await video.play()
    video.dispose()
  }
})
