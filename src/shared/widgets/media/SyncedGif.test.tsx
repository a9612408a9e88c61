import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { uploadServiceProvider } from '@/domain/media/uploadServiceProvider'
import { localFiles } from '@/platform/localFiles'
import { showPage, signedInContainer } from '@/testing/startClient'
import { tinyGif, tinyRows } from '@/testing/tinyGif'
import { standIn } from '../../../../server/testing/standIn'
import { SyncedGif } from './SyncedGif'

afterEach(() => standIn.reset())

/** Ten minutes of red, then ten minutes of green. */
const slow = tinyGif({ rows: ['r'], delay: 60_000 }, { rows: ['g'], delay: 60_000 })
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000)

async function upload(bytes: Uint8Array<ArrayBuffer>) {
  const ann = await standIn.newUser()
  const container = await signedInContainer(ann)
  const file = await localFiles.keep(new Blob([bytes], { type: 'image/gif' }), 'cat.gif')
  const { data: source = '' } = await container.notifier(uploadServiceProvider).uploadImage(file)
  return { ann, container, source }
}

function colorOf(name: string): string | undefined {
  const canvas = page.getByRole('img', { name }).element() as HTMLCanvasElement
  const context = new OffscreenCanvas(1, 1).getContext('2d')!
  context.drawImage(canvas, 0, 0)
  return tinyRows(context.getImageData(0, 0, 1, 1).data, 1)[0]
}

test('a GIF shows the frame that is due since it was sent; one that plays once ends', async () => {
  const { container, source } = await upload(slow)
  showPage(
    container,
    <>
      <SyncedGif source={source} alt="New" sentAt={minutesAgo(1)} />
      <SyncedGif source={source} alt="Older" sentAt={minutesAgo(11)} />
      <SyncedGif source={source} alt="Round again" sentAt={minutesAgo(21)} />
      <SyncedGif source={source} alt="Over" sentAt={minutesAgo(21)} playsOnce />
    </>,
  )
  await expect.element(page.getByText('已结束')).toBeVisible()
  await vi.waitFor(() =>
    expect(['New', 'Older', 'Round again', 'Over'].map(colorOf)).toEqual(['r', 'g', 'r', 'g']),
  )
})

test('of a broken GIF the engine shows what it can', async () => {
  const { container, source } = await upload(slow.slice(0, -4))
  showPage(container, <SyncedGif source={source} alt="Cat" sentAt={minutesAgo(1)} />)
  const picture = await page.getByRole('img', { name: 'Cat' }).findElement()
  expect((picture as HTMLImageElement).naturalWidth).toBe(1)
})

test('a GIF that could not be fetched can be asked for again', async () => {
  const { ann, container, source } = await upload(slow)
  await standIn.fault({ user: ann, path: source, refuse: { code: 500, status: 500 } })
  showPage(container, <SyncedGif source={source} alt="Cat" sentAt={minutesAgo(11)} />)
  await page.getByRole('button', { name: '重试' }).click()
  await vi.waitFor(() => expect(colorOf('Cat')).toBe('g'))
})
