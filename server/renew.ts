/**
 * Lets an object that older code has made do what the present code says: it gets the methods of a fresh
 * one and whatever it lacks, and keeps what it knows. The same goes for its parts, and for theirs.
 */
export function renew(old: object, fresh: object, depth = 2): void {
  Object.setPrototypeOf(old, Object.getPrototypeOf(fresh))
  for (const [name, part] of Object.entries(fresh)) {
    if (!(name in old)) Reflect.set(old, name, part)
    else if (depth > 0 && isHolder(part)) renew(Reflect.get(old, name), part, depth - 1)
  }
}

/** Nobody wants a list to have its first items back. */
const isHolder = (part: unknown): part is object =>
  typeof part === 'object' && part !== null && !Array.isArray(part)
