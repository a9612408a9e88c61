import type { AppPackage } from '@/platform/device'

/** Such as "1.2.0+45". */
export function fullVersion({ version, buildNumber }: AppPackage): string {
  const build = buildNumber.trim()
  return (version.trim() || '0.0.0') + (build && `+${build}`)
}
