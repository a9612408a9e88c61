import type { PackageShell } from '@/platform/packageShell'

const KEPT_FOR_MS = 48 * 60 * 60 * 1000

/** Packages of other versions are kept for two days: the user may be offered one of them again. */
export async function pruneOldUpdates(
  shell: PackageShell,
  folder: string,
  sha: string,
): Promise<void> {
  const oldest = Date.now() - KEPT_FOR_MS
  for (const { path, modified } of await shell.list(folder)) {
    const name = path.slice(folder.length + 1)
    const [, owner] = /^([0-9a-f]{64})(?:\.partial|\/update\.apk)$/.exec(name) ?? []
    if (!owner || owner === sha || modified >= oldest) continue
    await shell.remove(name.endsWith('.partial') ? path : `${folder}/${owner}`)
  }
}
