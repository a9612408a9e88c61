import { makerSite } from '@/core/constants/hosts'
import type { PackageShell } from '@/platform/packageShell'
import { ApkReuse } from './ApkReuse'
import { BLOCK_BYTES } from './packageSizes'
import { MAX_INDEX_BYTES, readBlockIndex } from './readBlockIndex'

const LIMIT_MS = 3_000

/** Finds what the installed package has in common with the new one. Never fails: then all is fetched. */
export async function prepareApkReuse(
  shell: PackageShell,
  sha: string,
  installedPath: Promise<string | undefined>,
): Promise<ApkReuse | undefined> {
  const signal = AbortSignal.timeout(LIMIT_MS)
  try {
    const path = await installedPath
    if (!path) return undefined
    const { status, bytes } = await shell.fetchPiece({
      url: `${makerSite}/cdn-apk/${sha}/blocks-v1.bin`,
      headers: {},
      maxBytes: MAX_INDEX_BYTES,
      timeouts: { connect: LIMIT_MS, receive: LIMIT_MS },
      signal,
    })
    return status === 200
      ? await indexInstalledApk(shell, path, sha, await shell.bring(bytes))
      : undefined
  } catch {
    return undefined
  }
}

async function indexInstalledApk(
  shell: PackageShell,
  path: string,
  sha: string,
  index: Uint8Array<ArrayBuffer>,
): Promise<ApkReuse | undefined> {
  const wanted = readBlockIndex(index, sha)
  if (!wanted) return undefined
  const installed = await shell.blockDigests(path, BLOCK_BYTES)
  const blocks = new Map(installed.map((digest, block) => [digest, block * BLOCK_BYTES]))
  const offsets = wanted.digests.map((digest) => blocks.get(digest) ?? -1)
  return offsets.some((offset) => offset >= 0)
    ? new ApkReuse(path, wanted.size, offsets)
    : undefined
}
