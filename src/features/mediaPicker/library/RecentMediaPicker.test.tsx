import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { chooseFile } from '@/testing/chooseFile'
import { fakeShell } from '@/testing/fakeShell'

const item = (index: number) => ({ id: `${index}`, isVideo: index % 3 === 2, seconds: 65 })
const library = Array.from({ length: 90 }, (_, index) => item(index))
const dot = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAACAkQBADs='

const answers: Record<string, (given: Record<string, number>) => unknown> = {
  requestAccess: () => true,
  page: ({ page = 0, size = 0 }) => library.slice(page * size, (page + 1) * size),
  thumbnail: () => dot,
  file: ({ id }) => ({ address: dot, name: `${id}.gif` }),
}
const invoke = vi.fn(({ method, arguments: given }) => ({ result: answers[method]?.(given) }))
const getStatus = () => ({ connected: true, connectionType: 'wifi' })
fakeShell('ios', { NativeChannels: { invoke }, Network: { getStatus } })

// They look for the shell when they are loaded.
const { createContainer } = await import('@/core/container/Container')
const { showPage } = await import('@/testing/startClient')
const { pickMedia, pickPicture } = await import('../pickMedia')

const photos = page.getByRole('button', { name: '图片' })
const videos = page.getByRole('button', { name: '视频' })
const button = (name: string) => page.getByRole('button', { name, exact: true })

beforeEach(() => showPage(createContainer(), null))

test('photos are numbered as they are chosen, apart from videos, and handed over in that order', async () => {
  const files = pickMedia()
  await photos.nth(3).click()
  await photos.nth(0).click()
  await photos.nth(1).click()
  await photos.nth(3).click()
  await expect.element(photos.nth(0)).toHaveTextContent('1')
  await expect.element(photos.nth(1)).toHaveTextContent('2')
  await videos.first().click()
  await expect.element(page.getByText('图片和视频请分开发送')).toBeVisible()
  await button('完成 (2)').click()
  expect((await files).map(({ name }) => name)).toEqual(['0.gif', '1.gif'])
})

test('the next page comes when the end is near; a video tells its length and is sent', async () => {
  void pickMedia()
  await expect.element(videos.first()).toHaveTextContent('▶ 1:05')
  expect(videos.elements()).toHaveLength(26)
  videos.last().element().scrollIntoView()
  await expect.poll(() => videos.elements()).toHaveLength(30)
  await videos.last().click()
  await expect.element(button('发送 (1)')).toBeEnabled()
})

test('where a single picture is wanted, the next choice takes the place of the last', async () => {
  const picture = pickPicture()
  await photos.nth(0).click()
  await photos.nth(1).click()
  await button('完成 (1)').click()
  expect(await picture).toMatchObject({ name: '1.gif' })
})

test('without access to the library the system’s own dialog serves', async () => {
  answers.requestAccess = () => false
  const files = pickMedia()
  chooseFile(new File(['GIF89a'], 'mine.gif'))
  await button('从系统相册选择').click()
  expect(await files).toMatchObject([{ name: 'mine.gif' }])
})
