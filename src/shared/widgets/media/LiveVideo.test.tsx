import { createRoot } from 'react-dom/client'
import { expect, onTestFinished, test, vi } from 'vitest'
import { LiveVideo } from './LiveVideo'

const nextFrame = (view: HTMLVideoElement) =>
  new Promise((resolve) => view.requestVideoFrameCallback(resolve))

test('a picture runs on when the stage orders its pictures anew', async () => {
  const stream = await navigator.mediaDevices.getUserMedia({ video: true })
  const own = stream.getVideoTracks()[0]!
  const other = own.clone()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  onTestFinished(() => {
    root.unmount()
    for (const track of [own, other]) track.stop()
  })
  const show = async (...tracks: MediaStreamTrack[]) => {
    root.render(tracks.map((track) => <LiveVideo key={track.id} track={track} />))
    const views = () => [...document.querySelectorAll('video')]
    const shown = () => views().map(({ srcObject }) => (srcObject as MediaStream)?.getTracks()[0])
    await vi.waitFor(() => expect(shown()).toEqual(tracks))
    return views()
  }

  const views = await show(own, other)
  await Promise.all(views.map(nextFrame))
  expect(await show(other, own)).toEqual(views.toReversed())
  await Promise.all(views.map(nextFrame))
})
