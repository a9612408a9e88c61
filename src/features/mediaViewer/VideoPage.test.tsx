import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { localFiles } from '@/platform/localFiles'
import { showPage } from '@/testing/startClient'
import { tinyVideo } from '@/testing/tinyVideo'
import { VideoPage } from './VideoPage'

test('the buttons of a playing video go by themselves, and come back for the keyboard', async () => {
  const { path } = localFiles.keep(tinyVideo())
  showPage(createContainer(), <VideoPage source={path} name="Clip" />)
  // Whether it has begun by itself is up to the engine.
  const play = page.getByRole('button', { name: /播放$/ })
  await expect.element(play).toBeVisible()
  document.querySelector('video')!.loop = true
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())

  await play.click()
  const pause = page.getByRole('button', { name: '暂停' })
  await expect.element(pause).toHaveFocus()
  const opacity = () => getComputedStyle(pause.element().parentElement!).opacity
  expect(opacity()).toBe('1')
  vi.advanceTimersByTime(3_000)
  await expect.poll(opacity).toBe('0')
  await userEvent.tab()
  await expect.poll(opacity).toBe('1')
})
