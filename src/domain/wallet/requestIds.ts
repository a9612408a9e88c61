/**
 * Gives the id under which a payment is asked for: the same as long as its terms are, and another one
 * when the amount, the receiver or the plan has changed.
 */
export function requestIds(): (...terms: readonly (string | number)[]) => string {
  const ids = new Map<string, string>()
  return (...terms) => {
    const key = JSON.stringify(terms)
    const id = ids.get(key) ?? crypto.randomUUID()
    ids.set(key, id)
    return id
  }
}
