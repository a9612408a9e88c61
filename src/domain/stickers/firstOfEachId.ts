/** Of entries with the same id only the first one. */
export function firstOfEachId<T extends { readonly id: string }>(entries: readonly T[]): T[] {
  const byId = new Map<string, T>()
  for (const entry of entries) if (!byId.has(entry.id)) byId.set(entry.id, entry)
  return [...byId.values()]
}
