import { vi } from 'vitest'

/** Sounds and videos begin only while the page hears of such an event, until the mocks are restored. */
export function playOnlyWithin(event: 'click' | 'keydown') {
  const { play } = HTMLMediaElement.prototype
  return vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (this) {
    if (window.event?.type !== event) throw new DOMException('', 'NotAllowedError')
    await play.call(this)
  })
}
