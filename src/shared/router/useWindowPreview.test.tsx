import { expect, test } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { rootNavigator } from './StackNavigator'
import { useWindowPreview } from './useWindowPreview'
import { WindowService } from './WindowService'

function Preview() {
  useWindowPreview()
  return <p>Photo</p>
}

test('a closing window closes the preview on top, and nothing below a sheet', async () => {
  const { instance } = WindowService
  showPage(createContainer(), <p>Inbox</p>)
  void rootNavigator.push(<Preview />)
  void rootNavigator.push(<p>Sheet</p>)
  await expect.poll(() => rootNavigator.routes.length).toBe(3)
  expect(instance.closePreview()).toBe(false)
  rootNavigator.pop()
  await expect.poll(() => instance.closePreview()).toBe(true)
  expect(rootNavigator.routes).toHaveLength(1)
  await expect.poll(() => instance.closePreview()).toBe(false)
})
