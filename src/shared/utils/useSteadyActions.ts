import { useLayoutEffect, useRef, useState } from 'react'

// biome-ignore lint/suspicious/noExplicitAny: whatever the actions take
type Actions = Record<string, (...given: any[]) => unknown>

/** One object for as long as the view lives, so that nobody draws anew for it; it does what the newest one would. */
export function useSteadyActions<Given extends { [Name in keyof Given]: Actions[string] }>(
  actions: Given,
): Given {
  const newest = useRef(actions)
  useLayoutEffect(() => {
    newest.current = actions
  })
  const [steady] = useState(() => {
    const names = Object.keys(actions) as (keyof Given)[]
    const calls = names.map((name) => [
      name,
      (...given: unknown[]) => newest.current[name](...given),
    ])
    return Object.fromEntries(calls) as Given
  })
  return steady
}
