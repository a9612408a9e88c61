import { afterEach, expect, test, vi } from 'vitest'
import { makerSite } from '@/core/constants/hosts'
import { createContainer } from '@/core/container/Container'
import { fakeShell } from '@/testing/fakeShell'
import { HotUpdatePatch } from './HotUpdatePatch'
import { hotUpdateSdkAdapterProvider } from './HotUpdateSdkAdapter'

afterEach(() => vi.unstubAllGlobals())

const patch = HotUpdatePatch.fromJson({
  platform: 'android',
  patch_url: `${makerSite}/brindo.apk`,
  patch_hash: 'a'.repeat(64),
})

async function offer() {
  const adapter = createContainer().read(hotUpdateSdkAdapterProvider)
  const { available } = await adapter.getSupportStatusForPatch(patch)
  const { message } = await adapter.applyPatch(patch, () => {})
  return [available, message]
}

test('only the Android shell is asked to install a package', async () => {
  expect(await offer()).toEqual([false, 'hot_update_sdk_not_available'])
  const invoke = () => ({ result: { permission_required: true } })
  fakeShell('android', { NativeChannels: { invoke } })
  expect(await offer()).toEqual([true, 'android_install_permission_required'])
})
