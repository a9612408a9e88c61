import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { Deferred } from '@/core/utils/Deferred'
import { localFiles } from '@/platform/localFiles'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { aPhoto } from '@/testing/aPhoto'
import { showPage } from '@/testing/startClient'
import { cropFreely } from './cropFreely'
import { cropTimelineCover } from './cropTimelineCover'
import { showAvatarCropDialog } from './showAvatarCropDialog'

const save = page.getByRole('button', { name: '保存' })

test('an avatar is cut to a square in its own resolution and kept as a file', async () => {
  showPage(createContainer(), null)
  const photo = await aPhoto(1200, 800)
  const kept = vi.spyOn(localFiles, 'keep')
  const answer = showAvatarCropDialog(photo.path, '裁剪头像')
  await expect.element(save).toBeEnabled()
  await save.dblClick()
  const file = await localFiles.open((await answer)!)
  expect(file?.name).toMatch(/^cropped_avatar_\d+\.jpg$/)
  expect(kept).toHaveBeenCalledTimes(1)
  const picture = await file!.blob()
  const { width, height } = await createImageBitmap(picture)
  expect([picture.type, width, height]).toEqual(['image/png', 640, 640])
})

test('a cover is cut to 16:9', async () => {
  showPage(createContainer(), null)
  const photo = await aPhoto(1600, 1000)
  const answer = cropTimelineCover(await photo.blob(), '裁剪封面')
  await save.click()
  const { width, height } = await createImageBitmap((await answer)!)
  expect([width, height]).toEqual([1280, 720])
})

test('whoever cancels gets nothing, and a file that is gone opens nothing', async () => {
  showPage(createContainer(), null)
  const answer = showAvatarCropDialog('/local/none/a.jpg', '', await (await aPhoto()).blob())
  await page.getByText('取消').click()
  expect(await answer).toBeUndefined()
  expect(await showAvatarCropDialog('/local/none/a.jpg', '')).toBeUndefined()
})

test('whoever cancels while the picture is being cut leaves no file behind', async () => {
  showPage(createContainer(), null)
  const photo = await aPhoto()
  const kept = vi.spyOn(localFiles, 'keep').mockClear()
  const cut = new Deferred<Blob>()
  const cutting = vi.spyOn(OffscreenCanvas.prototype, 'convertToBlob')
  cutting.mockReturnValue(cut.promise)
  onTestFinished(() => cutting.mockRestore())
  const answer = showAvatarCropDialog(photo.path, '')
  await save.click()
  await vi.waitUntil(() => cutting.mock.calls.length > 0)
  await page.getByText('取消').click()
  cut.resolve(await photo.blob())
  expect(await answer).toBeUndefined()
  await expect.element(save).not.toBeInTheDocument()
  expect(kept).not.toHaveBeenCalled()
})

test('a picture that cannot be read says so', async () => {
  showPage(createContainer(), null)
  void cropTimelineCover(new Blob(['text'], { type: 'image/heic' }), '')
  await expect.element(page.getByText('裁剪失败: image/heic')).toBeVisible()
  await expect.element(save).toBeDisabled()
})

test('a call that comes while a picture is being cut does not cost the result', async () => {
  showPage(createContainer(), null)
  const picture = await (await aPhoto()).blob()
  const cut = new Deferred<Blob>()
  const cutting = vi.spyOn(OffscreenCanvas.prototype, 'convertToBlob')
  cutting.mockReturnValue(cut.promise)
  onTestFinished(() => cutting.mockRestore())
  const answer = cropFreely({ picture, title: '', done: 'Done' })
  await page.getByRole('button', { name: 'Done' }).click()
  await vi.waitUntil(() => cutting.mock.calls.length > 0)
  void rootNavigator.push(<p>Ben calls</p>)
  cut.resolve(picture)
  expect(await answer).toBe(picture)
  await expect.element(page.getByText('Ben calls')).toBeVisible()
})
