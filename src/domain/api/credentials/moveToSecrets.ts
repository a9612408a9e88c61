import { preferences } from '@/platform/preferences'
import { secrets } from '@/platform/secrets'

/** Older versions kept this value in the preferences, where anybody can read it. */
export async function moveToSecrets(key: string): Promise<void> {
  const old = await preferences.text(key)
  if (!old || (await secrets.get(key))) return
  await secrets.set(key, old)
  await preferences.remove(key)
}
