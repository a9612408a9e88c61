import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer, override } from '@/core/container/Container'
import { setGlobalProviderContainer } from '@/core/container/globalProviderContainer'
import { Deferred } from '@/core/utils/Deferred'
import { HotUpdatePatch } from '@/domain/updates/HotUpdatePatch'
import {
  type HotUpdateApplyResult,
  type HotUpdateSdkAdapter,
  hotUpdateSdkAdapterProvider,
} from '@/domain/updates/HotUpdateSdkAdapter'
import { showPage } from '@/testing/startClient'
import { presentAndroidUpdate } from './presentAndroidUpdate'

const update = HotUpdatePatch.fromJson({ patch_version: '1.2', release_notes: 'Faster' })
const half = {
  phase: 'downloading',
  receivedBytes: 456,
  totalBytes: 1_000,
  bytesPerSecond: 1_536,
  speedLabel: '1.5 KB/s',
  fraction: 0.456,
  message: 'downloading_apk',
} as const

function installer() {
  const installation = new Deferred<HotUpdateApplyResult>()
  const applyPatch = vi.fn<HotUpdateSdkAdapter['applyPatch']>((_, onProgress) => {
    onProgress(half)
    return installation.promise
  })
  const adapter = { applyPatch } as Partial<HotUpdateSdkAdapter> as HotUpdateSdkAdapter
  const container = createContainer([override(hotUpdateSdkAdapterProvider, adapter)])
  setGlobalProviderContainer(container)
  showPage(container, <p>Elsewhere</p>)
  return { installation, applyPatch }
}

test('an update is fetched beside what people do, once, and its end is told', async () => {
  const { installation, applyPatch } = installer()
  const first = presentAndroidUpdate(update)
  await presentAndroidUpdate(update)
  await expect.element(page.getByText('版本 1.2 Faster')).toBeVisible()
  await page.getByRole('button', { name: '下载更新' }).click()
  await expect.element(page.getByText('45%')).toBeVisible()
  await presentAndroidUpdate(update)
  expect(applyPatch).toHaveBeenCalledOnce()

  const message = 'android_install_permission_required'
  installation.resolve({ success: false, requiresRestart: false, message })
  await first
  await expect.element(page.getByText(/请在系统设置中允许/)).toBeVisible()
  await expect.element(page.getByText('45%')).not.toBeInTheDocument()
})

test('who puts it off has nothing fetched', async () => {
  const { applyPatch } = installer()
  const offer = presentAndroidUpdate(update)
  await page.getByRole('button', { name: '稍后' }).click()
  await offer
  expect(applyPatch).not.toHaveBeenCalled()
})
