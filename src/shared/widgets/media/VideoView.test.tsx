import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { VideoController } from '@/platform/VideoController'
import { showPage } from '@/testing/startClient'
import { tinyVideo } from '@/testing/tinyVideo'
import { useVideoState, VideoView } from './VideoView'

function Player({ video }: { video: VideoController }) {
  const { playing, completed, width } = useVideoState(video)
  return (
    <>
      <VideoView video={video} />
      <p>{`${width} ${playing ? 'playing' : completed ? 'completed' : 'paused'}`}</p>
      <button type="button" onClick={() => void video.play()}>
        Play
      </button>
    </>
  )
}

test('a video plays in its view to the end, and again from the start', async () => {
  const video = VideoController.ofFile(tinyVideo())
  showPage(createContainer(), <Player video={video} />)
  await video.initialize()
  await expect.element(page.getByText('32 paused')).toBeVisible()
  await page.getByRole('button', { name: 'Play' }).click()
  await expect.element(page.getByText('32 completed')).toBeVisible()
  await video.seekTo(0)
  expect(video.state).toMatchObject({ completed: false, position: 0 })

  video.dispose()
  await expect(fetch(video.url)).rejects.toThrow()
})

test('what is no video says so', async () => {
  const video = VideoController.ofFile(new Blob(['text']))
  await expect(video.initialize()).rejects.toThrow()
  expect(video.state.error).toBeTruthy()
})
