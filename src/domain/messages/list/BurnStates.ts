import { Fields, isObject, type JsonObject, parseJson } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { preferences } from '@/platform/preferences'
import { copyWith, type MessageItem } from '../MessageItem'

interface BurnState {
  readonly locked: boolean
  readonly countdownSeconds: number | undefined
}

/** Which burning messages of a conversation are covered, and which have how many seconds left. */
export class BurnStates {
  private readonly key: string
  private readonly states = new Map<string, BurnState>()
  private readonly writes = new SerialQueue()
  private loading: Promise<void> | undefined

  constructor(account: string, chatId: string) {
    this.key = `burn_state_${chatId}@${account}`
  }

  load(): Promise<void> {
    this.loading ??= this.read()
    return this.loading
  }

  /** Lays what is known over a row that server or cache have just brought. */
  apply(row: MessageItem): MessageItem {
    const state = row.burnAfterRead ? this.states.get(row.id) : undefined
    if (!state) return row
    const burnCountdownSeconds = state.countdownSeconds ?? null
    return copyWith(row, { burnLocked: state.locked, burnCountdownSeconds })
  }

  async save(rows: readonly MessageItem[]): Promise<void> {
    const burning = rows.filter((row) => row.burnAfterRead)
    if (burning.length === 0) return
    await this.load()
    for (const { id, burnLocked, burnCountdownSeconds } of burning) {
      this.states.set(id, { locked: burnLocked, countdownSeconds: burnCountdownSeconds })
    }
    await this.write()
  }

  async remove(id: string): Promise<void> {
    await this.load()
    if (this.states.delete(id)) await this.write()
  }

  async clear(): Promise<void> {
    await this.load()
    this.states.clear()
    await this.write()
  }

  private async read(): Promise<void> {
    try {
      const text = await preferences.text(this.key)
      const stored = text ? parseJson(text) : undefined
      for (const [id, state] of Object.entries(isObject(stored) ? stored : {})) {
        if (isObject(state)) this.states.set(id, fromJson(state))
      }
    } catch (error) {
      console.debug('[MessageProvider] Load burn state failed:', error)
    }
  }

  private write(): Promise<void> {
    return this.writes.run(async () => {
      const states = [...this.states].map(([id, state]) => [id, toJson(state)])
      try {
        if (states.length === 0) await preferences.remove(this.key)
        else await preferences.set(this.key, JSON.stringify(Object.fromEntries(states)))
      } catch (error) {
        console.debug('[MessageProvider] Save burn state failed:', error)
      }
    })
  }
}

function fromJson(json: JsonObject): BurnState {
  const seconds = json.burn_countdown_seconds
  return {
    locked: new Fields(json).isTrue('burn_locked'),
    countdownSeconds: typeof seconds === 'number' ? Math.trunc(seconds) : undefined,
  }
}

const toJson = ({ locked, countdownSeconds }: BurnState): JsonObject => ({
  burn_locked: locked,
  burn_countdown_seconds: countdownSeconds ?? null,
})
