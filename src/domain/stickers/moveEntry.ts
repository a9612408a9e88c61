/** Takes an entry from its place to another one; the others keep their order. */
export function moveEntry<T>(entries: readonly T[], from: number, to: number): readonly T[] {
  const entry = entries[from]
  if (entry === undefined || to < 0) return entries
  return entries.toSpliced(from, 1).toSpliced(to, 0, entry)
}
