import { looseInteger } from '@/core/utils/json'

interface AppVersion {
  readonly numbers: readonly number[]
  readonly build: number | undefined
}

/**
 * Which version is newer: 1 for the left one, -1 for the right one. The builds alone decide where both
 * versions name theirs, as in "1.2.0+45".
 */
export function compareAppVersionOrder(left: string, right: string): number {
  const [one, other] = [parse(left), parse(right)]
  const byBuild = Math.sign((one.build ?? 0) - (other.build ?? 0))
  if (one.build !== undefined && other.build !== undefined) return byBuild
  const length = Math.max(one.numbers.length, other.numbers.length)
  for (let index = 0; index < length; index++) {
    const difference = (one.numbers[index] ?? 0) - (other.numbers[index] ?? 0)
    if (difference !== 0) return Math.sign(difference)
  }
  return byBuild
}

function parse(text: string): AppVersion {
  const [version = '', ...build] = text.split('+')
  const numbers = version.match(/\d+/g)?.map(Number) ?? []
  return { numbers, build: looseInteger(build.join('+').trim()) }
}
