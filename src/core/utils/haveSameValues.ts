/** Whether two objects of one kind hold the same values, dates by their time. */
export function haveSameValues<T extends object>(
  a: T,
  b: T,
  leftOut: readonly (keyof T)[] = [],
): boolean {
  const names = Object.keys(a) as (keyof T)[]
  return names.every((name) => leftOut.includes(name) || isSame(a[name], b[name]))
}

const isSame = (a: unknown, b: unknown) =>
  a === b || (a instanceof Date && b instanceof Date && a.getTime() === b.getTime())
