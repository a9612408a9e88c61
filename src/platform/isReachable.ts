/** Whether a host answers anything at all; what it says stays hidden from pages of another origin. */
export async function isReachable(address: string, limit: number): Promise<boolean> {
  const request = new AbortController()
  const timer = setTimeout(() => request.abort(), limit)
  try {
    await fetch(address, { mode: 'no-cors', cache: 'no-store', signal: request.signal })
    return true
  } catch {
    return false
  } finally {
    clearTimeout(timer)
    // Nobody reads the answer.
    request.abort()
  }
}
