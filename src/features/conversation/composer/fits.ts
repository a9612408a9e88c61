import type { Texts } from '@/core/i18n/localized'
import type { LocalFile } from '@/platform/localFiles'
import { MEBIBYTE, showTooLarge } from './showTooLarge'

/** Says so when the server does not take such a large file. */
export function fits({ size }: LocalFile, kind: Texts, megabytes: number): boolean {
  const limit = megabytes * MEBIBYTE
  if (size > limit) void showTooLarge({ kind, size, limit })
  return size <= limit
}
