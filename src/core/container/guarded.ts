/** One failing listener or provider must not keep the news from the others. */
export function guarded(work: () => void): void {
  try {
    work()
  } catch (error) {
    console.error('[Container]', error)
  }
}
