import { Fields, type JsonObject } from '@/core/utils/json'
import { platformName } from '@/platform/shell'

/** A push about an update was tapped; it names a whole package or one that replaces parts. */
export async function offerUpdate(payload: JsonObject): Promise<void> {
  if (platformName() !== 'android') return
  const json = new Fields(payload)
  const either = (key: string, other: string) => json.anyText(key) ?? json.anyText(other, '')
  const patchUrl = either('apk_url', 'patch_url').trim()
  const patchVersion = either('version_name', 'patch_version').trim()
  if (!patchUrl || !patchVersion) return
  const { presentAndroidUpdate } = await import('@/features/updates/presentAndroidUpdate')
  await presentAndroidUpdate({
    id: 0,
    patchId: '',
    name: '',
    description: '',
    platform: 'android',
    channel: 'stable',
    deliveryMode: 'self_hosted',
    targetAppVersion: '',
    patchVersion,
    patchUrl,
    patchHash: either('apk_sha256', 'patch_hash'),
    releaseNotes: json.anyText('release_notes', '').trim(),
    isMandatory: false,
    rolloutPercentage: 0,
  })
}
