/** Remembers the last keys, so that nothing is done twice. */
export class RecentKeys {
  private readonly keys = new Set<string>()

  constructor(private readonly limit: number) {}

  /** False for a key that is known already. */
  add(key: string): boolean {
    if (this.keys.has(key)) return false
    this.keys.add(key)
    const [oldest] = this.keys
    if (this.keys.size > this.limit && oldest !== undefined) this.keys.delete(oldest)
    return true
  }
}
