import { showActionSheet } from '../MobileActionSheet'

interface Choice<Value> {
  title: string
  current: Value
  /** With their labels, from top to bottom. */
  options: readonly (readonly [Value, string])[]
}

/** Lets the user pick one of a few values. Answers undefined when they leave it as it is. */
export function choosePreference<Value>(choice: Choice<Value>): Promise<Value | undefined> {
  const { title, current, options } = choice
  const actions = options.map(([value, label]) => ({
    label,
    isCurrent: value === current,
    onTap: () => value,
  }))
  return showActionSheet({ title, actions })
}
