import { fileSizeText } from '@/core/utils/fileSizeText'

const GIBIBYTE = 1024 ** 3

/** A tenth of a gigabyte is much on a phone. */
export function storageSizeText(bytes: number): string {
  return bytes < GIBIBYTE ? fileSizeText(bytes) : `${(bytes / GIBIBYTE).toFixed(2)} GB`
}
