import { type Stored, storedFamily } from '@/core/container/storedProvider'
import { argbFromColor, colorFromArgb } from '@/core/utils/argb'
import { looseInteger } from '@/core/utils/json'
import { type Preference, preferences } from '@/platform/preferences'

/** One conversation, as one account sees it. */
export type Room = {
  /** The uuid of the signed-in user; empty while nobody is. */
  readonly account: string
  readonly chat: string
}

interface Format<Value> {
  /** Undefined for what cannot be used. */
  read(key: string): Promise<Value | undefined>
  toPreference(value: Value): Preference
}

/** What the user has chosen for one conversation alone; undefined where the choice for all counts. */
export const roomChoice = <Value>(name: string, { read, toPreference }: Format<Value>) =>
  storedFamily((_, { account, chat }: Room): Stored<Value | undefined> => {
    const key = `room_${name}:${account}:${chat}`
    return {
      initial: undefined,
      read: () => read(key),
      async write(value) {
        if (!account) throw new Error('Nobody is signed in')
        if (value === undefined) await preferences.remove(key)
        else await preferences.set(key, toPreference(value))
      },
    }
  })

export async function readColors(key: string): Promise<readonly string[]> {
  const stored = (await preferences.texts(key)) ?? []
  return stored
    .map(looseInteger)
    .filter((argb) => argb !== undefined)
    .map(colorFromArgb)
}

export const textsOfColors = (colors: readonly string[]) => colors.map(argbFromColor).map(String)
