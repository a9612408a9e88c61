import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { fakeShell } from '@/testing/fakeShell'

const dot = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAACAkQBADs='
const albums = [
  { id: 'trip', name: 'Trip', isAll: false, count: 2, first: 't0' },
  { id: 'all', name: 'All', isAll: true, count: 4, first: 'a0' },
]
const itemsOf = (album: string, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id: `${album[0]}${index}`,
    isVideo: false,
    seconds: 0,
  }))

type Given = Record<string, string>
const answers: Record<string, (given: Given) => unknown> = {}
const invoke = vi.fn(({ method, arguments: given }) => ({ result: answers[method]?.(given) }))
const getStatus = () => ({ connected: true, connectionType: 'wifi' })
const tick = () => {}
const Haptics = {
  impact: tick,
  selectionStart: tick,
  selectionChanged: tick,
  selectionEnd: tick,
}
fakeShell('ios', { NativeChannels: { invoke }, Network: { getStatus }, Haptics })

// They look for the shell when they are loaded.
const { createContainer } = await import('@/core/container/Container')
const { showPage } = await import('@/testing/startClient')
const { pickPhotos, pickVideo } = await import('../pickAlbumMedia')

const photos = page.getByRole('button', { name: '图片' })
const button = (name: string) => page.getByRole('button', { name, exact: true })

beforeEach(() => {
  Object.assign(answers, {
    requestAccess: () => true,
    albums: () => albums,
    album: ({ album = '' }: Given) => itemsOf(album, album === 'all' ? 4 : 2),
    thumbnail: () => dot,
    file: ({ id }: Given) => ({ address: dot, name: `${id}.gif` }),
  })
  showPage(createContainer(), null)
})

test('photos of several albums come in the order in which they were chosen, up to the limit', async () => {
  const files = pickPhotos(3)
  await photos.nth(3).click()
  await photos.nth(0).click()
  await button('All').click()
  await page.getByRole('button', { name: /Trip/ }).click()
  await expect.poll(() => photos.elements()).toHaveLength(2)
  await photos.nth(1).click()
  await photos.nth(0).click()
  await expect.element(page.getByText('最多选择 3 个')).toBeVisible()

  await button('Trip').click()
  await page.getByRole('button', { name: /All/ }).click()
  await photos.nth(3).click()
  await expect.element(photos.nth(0)).toHaveTextContent('1')
  await button('完成 (2)').click()
  expect((await files).map(({ name }) => name)).toEqual(['a0.gif', 't1.gif'])
})

test('a file that cannot be had is left out', async () => {
  answers.file = ({ id }) => {
    if (id === 'a0') throw new Error('In the cloud')
    return { address: dot, name: `${id}.gif` }
  }
  const files = pickPhotos(9)
  await photos.nth(0).click()
  await photos.nth(1).click()
  await button('完成 (2)').click()
  expect((await files).map(({ name }) => name)).toEqual(['a1.gif'])
})

test('a library that fails offers to try again, and an empty one says so', async () => {
  answers.albums = () => {
    throw new Error('Busy')
  }
  void pickVideo()
  await expect.element(page.getByText('无法读取相册，请重试')).toBeVisible()
  answers.albums = () => []
  await button('重试').click()
  await expect.element(page.getByText('暂无视频')).toBeVisible()
  await expect.element(button('相册')).toBeVisible()
})

test('the same tap twice opens it once', async () => {
  const files = pickPhotos(9)
  expect(await pickPhotos(9)).toEqual([])
  await photos.nth(0).click()
  await button('完成 (1)').click()
  expect(await files).toHaveLength(1)
})

test('only full access counts', async () => {
  answers.requestAccess = ({ full }) => !full
  expect(await pickPhotos(9)).toEqual([])
  await expect.element(page.getByText('需要相册权限才能选择图片')).toBeVisible()
})
