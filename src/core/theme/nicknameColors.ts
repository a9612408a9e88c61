import { looseInteger } from '@/core/utils/json'

/** What a name can be written in: one colour, or a gradient from left to right. */
export const nicknameColors: readonly (readonly [string] | readonly [string, string])[] = [
  ['#3390ec'],
  ['#4fae4e'],
  ['#f5a623'],
  ['#e05656'],
  ['#9b7ce0'],
  ['#50b6c5'],
  ['#ff7eb3'],
  ['#7d8b99'],
  ['#5b9ee1', '#54c7a6'],
  ['#54c7a6', '#b8e986'],
  ['#f5a623', '#e05656'],
  ['#9b7ce0', '#50b6c5'],
  ['#50b6c5', '#5b9ee1'],
  ['#ff7eb3', '#f5a623'],
  ['#5b9ee1', '#9b7ce0'],
  ['#e05656', '#9b7ce0'],
]

/** Of a user's settings, such as `bg:2,name:12`. */
export function nicknameColorOf(settings: string | null | undefined) {
  const index = chosenOf(nicknameColors, 'name:', settings)
  return index === undefined ? undefined : nicknameColors[index]
}

/** Which of some colours stands in a user's settings under this name; the nearest one that there is. */
export function chosenOf(
  { length }: readonly unknown[],
  name: 'bg:' | 'name:',
  settings: string | null | undefined,
): number | undefined {
  const item = settings?.split(',').find((entry) => entry.startsWith(name))
  if (item === undefined) return undefined
  const index = looseInteger(item.slice(name.length)) ?? 0
  return Math.min(Math.max(index, 0), length - 1)
}
