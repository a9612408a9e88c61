import { isNative } from '@/platform/shell'

/** The number on the launcher's icon; 0 removes it. */
export async function setLauncherBadge(count: number): Promise<void> {
  if (isNative()) {
    const { Badge } = await import('@capawesome/capacitor-badge')
    if ((await Badge.isSupported()).isSupported) await Badge.set({ count })
    return
  }
  await (count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())
}
