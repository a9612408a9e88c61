import { delay } from '@/core/utils/delay'
import { Fields } from '@/core/utils/json'
import { type Http, HttpFailure, http } from '@/platform/http'
import { type NativeChannel, nativeChannel } from '@/platform/nativeChannel'
import { type PackageShell, packageShell } from '@/platform/packageShell'
import { androidUpdateSha256 } from '../androidUpdateSha256'
import { androidUpdateUri } from '../androidUpdateUri'
import type { HotUpdatePatch } from '../HotUpdatePatch'
import type { HotUpdateApplyResult, HotUpdateProgress } from '../HotUpdateSdkAdapter'
import { isHotUpdateDeliveryModeSupported } from '../isHotUpdateDeliveryModeSupported'
import { type AndroidUpdate, downloadVerifiedAndroidUpdate } from './downloadVerifiedAndroidUpdate'
import { pruneOldUpdates } from './pruneOldUpdates'
import { UpdateProgress } from './UpdateProgress'

const FIND_INSTALLED_LIMIT_MS = 1_000

interface Device {
  readonly installer: NativeChannel
  readonly shell: PackageShell
  readonly http: Http
}

const thisDevice: Device = {
  installer: nativeChannel('com.muv/push_vendor'),
  shell: packageShell,
  http,
}

let isRunning = false

/** Fetches an update and hands it to the system's installer, once it has proved to be the right one. */
export async function applyPatch(
  patch: HotUpdatePatch,
  onProgress: (progress: HotUpdateProgress) => void,
  device = thisDevice,
): Promise<HotUpdateApplyResult> {
  const url = isHotUpdateDeliveryModeSupported(patch) && androidUpdateUri(patch.patchUrl)
  if (!url) return failure('android_update_url_not_allowed')
  const sha = androidUpdateSha256(patch.patchHash)
  if (!sha) return failure('android_update_hash_required')
  if (isRunning) return failure('android_update_in_progress')

  isRunning = true
  const progress = new UpdateProgress(onProgress)
  try {
    progress.prepare()
    const refusal = await askForPermission(device.installer)
    if (refusal) return failure(refusal)
    const folder = await device.shell.folder()
    const update = { url, sha, folder, target: `${folder}/${sha}/update.apk` }
    if (!(await bring(update, device, progress))) return failure('android_update_hash_mismatch')
    progress.handOver()
    return await install(device.installer, update.target, patch.patchVersion)
  } catch (error) {
    return failure(reasonOf(error))
  } finally {
    await device.shell.releaseBytes().catch(() => {})
    isRunning = false
  }
}

const ask = async (installer: NativeChannel, method: string, args = {}): Promise<Fields> =>
  Fields.of((await installer.invoke(method, args)) ?? {})

async function askForPermission(installer: NativeChannel): Promise<string | undefined> {
  const reply = await ask(installer, 'prepareApkInstall')
  if (reply.isTrue('ready')) return undefined
  return reply.isTrue('permission_required')
    ? 'android_install_permission_required'
    : 'install_permission_settings_failed'
}

async function bring(
  update: AndroidUpdate,
  { installer, shell, http }: Device,
  progress: UpdateProgress,
): Promise<boolean> {
  await pruneOldUpdates(shell, update.folder, update.sha).catch(() => {})
  const findInstalled = async () => {
    const path = installer.invoke('installedApkForUpdate')
    const found = await Promise.race([path, delay(FIND_INSTALLED_LIMIT_MS)])
    return typeof found === 'string' ? found : undefined
  }
  return downloadVerifiedAndroidUpdate(update, { shell, http, findInstalled, progress })
}

async function install(
  installer: NativeChannel,
  path: string,
  version: string,
): Promise<HotUpdateApplyResult> {
  const reply = await ask(installer, 'installApk', { path, version })
  if (reply.isTrue('permission_required')) return failure('android_install_permission_required')
  if (!reply.isTrue('started')) return failure(reply.anyText('message', 'android_install_failed'))
  return { success: true, requiresRestart: true, message: 'system_install_confirmation_opened' }
}

const failure = (message: string): HotUpdateApplyResult => ({
  success: false,
  requiresRestart: false,
  message,
})

function reasonOf(error: unknown): string {
  if (error instanceof HttpFailure) return `android_update_download_failed:${error.kind}`
  const name = error instanceof Error ? error.name : typeof error
  return `android_update_install_failed:${name}`
}
