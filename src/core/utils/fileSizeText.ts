const KIB = 1024
const units = [
  ['GB', KIB ** 3],
  ['MB', KIB ** 2],
  ['KB', KIB],
] as const

/** How large a file is, for people. */
export function fileSizeText(bytes: number): string {
  for (const [unit, size] of units) {
    if (bytes >= size) return `${(bytes / size).toFixed(1)} ${unit}`
  }
  return `${bytes} B`
}
