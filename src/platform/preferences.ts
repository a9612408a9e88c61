import { type KeyValueStore, keyValueStore, type Reservation, reservationOf } from './KeyValueStore'
import { isNative } from './shell'

export type Preference = string | number | boolean | readonly string[]

/** What the device remembers, in the clear. A value of another type than asked for counts as absent. */
export class Preferences {
  constructor(private readonly store: KeyValueStore) {}

  async text(key: string): Promise<string | undefined> {
    const value = await this.store.get(key)
    return typeof value === 'string' ? value : undefined
  }

  async number(key: string): Promise<number | undefined> {
    const value = await this.store.get(key)
    return typeof value === 'number' ? value : undefined
  }

  async boolean(key: string): Promise<boolean | undefined> {
    const value = await this.store.get(key)
    return typeof value === 'boolean' ? value : undefined
  }

  async texts(key: string): Promise<readonly string[] | undefined> {
    return asTexts(await this.store.get(key))
  }

  /** Fails when the device has no room left. */
  set(key: string, value: Preference): Promise<void> {
    return this.store.set(key, value)
  }

  /** For a list that several windows change: none undoes what another has just written. */
  changeTexts(key: string, change: (texts: readonly string[]) => readonly string[]): Promise<void> {
    return this.store.change(key, (value) => change(asTexts(value) ?? []))
  }

  /** For a text that several windows or the native side change. */
  changeText(key: string, change: (text: string | undefined) => string): Promise<void> {
    return this.store.change(key, (value) => change(typeof value === 'string' ? value : undefined))
  }

  remove(key: string): Promise<void> {
    return this.store.remove(key)
  }

  keys(): Promise<string[]> {
    return this.store.keys()
  }

  /** See `KeyValueStore`. */
  reserve(group: string, key: string): Promise<Reservation> {
    return this.store.reserve(group, key)
  }
}

function asTexts(value: unknown): readonly string[] | undefined {
  return Array.isArray(value) && value.every((item) => typeof item === 'string') ? value : undefined
}

let lastChange: Promise<void> = Promise.resolve()

/** The system may empty a web view's own storage; the shell's store is safe from that. */
const shellStore: KeyValueStore = {
  async get(key) {
    const { value } = await (await plugin()).Preferences.get({ key })
    return value === null ? undefined : JSON.parse(value)
  },
  async set(key, value) {
    await (await plugin()).Preferences.set({ key, value: JSON.stringify(value) })
  },
  change(key, change) {
    // The shell has one window: its own changes only have to wait for each other.
    const work = async () => shellStore.set(key, change(await shellStore.get(key)))
    lastChange = lastChange.then(work, work)
    return lastChange
  },
  async remove(key) {
    await (await plugin()).Preferences.remove({ key })
  },
  async keys() {
    return (await (await plugin()).Preferences.keys()).keys
  },
  async reserve(group, key) {
    const reservation = reservationOf(await shellStore.keys(), group, key)
    if (reservation !== 'taken') await shellStore.set(key, true)
    return reservation
  },
}

/** Never awaited by itself: a plug-in answers every name, `then` too, and would pass for a promise. */
const plugin = () => import('@capacitor/preferences')

export const preferences = new Preferences(isNative() ? shellStore : keyValueStore('preferences'))
