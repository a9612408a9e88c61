/** Everybody who wants to be told; one who fails does not keep the news from the others. */
export class Listeners<News> {
  private readonly entries = new Set<{ tell: (news: News) => void }>()

  /** Answers how to stop listening. */
  add(tell: (news: News) => void): () => void {
    const entry = { tell }
    this.entries.add(entry)
    return () => this.entries.delete(entry)
  }

  tell(news: News): void {
    for (const { tell } of [...this.entries]) {
      try {
        tell(news)
      } catch (error) {
        console.error('[Listeners]', error)
      }
    }
  }

  clear(): void {
    this.entries.clear()
  }
}
