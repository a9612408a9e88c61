import { type ApiResponse, isOffline } from './ApiResponse'

interface Own<Item> {
  /** What the user has of this kind, as far as the device knows. */
  readonly items: () => readonly Item[]
  readonly refresh: () => Promise<unknown>
}

interface Wish<Item, Made> {
  /** The same for every try. */
  readonly key: string
  readonly ask: () => Promise<ApiResponse<Made>>
  readonly isMet: (item: Item) => boolean
}

/**
 * For what the server would make a second time if it were asked again. Where only its answer was lost, the
 * thing is among the user's own: at once, or when the network is back and the user tries again.
 */
export class MadeOnce<Item extends { readonly id: string | number }> {
  private unanswered: { readonly key: string; readonly known: ReadonlySet<unknown> } | undefined

  constructor(private readonly own: Own<Item>) {}

  async ask<Made>(wish: Wish<Item, Made>): Promise<{ found: Item } | { reply: ApiResponse<Made> }> {
    const earlier = this.unanswered?.key === wish.key ? this.unanswered : undefined
    const madeBefore = earlier && (await this.find(wish, earlier.known))
    if (madeBefore) return { found: madeBefore }

    const known = earlier?.known ?? new Set(this.own.items().map(({ id }) => id))
    const reply = await wish.ask()
    if (!isOffline(reply)) this.unanswered = undefined
    if (!isOffline(reply) || reply.notSent) return { reply }
    this.unanswered = { key: wish.key, known }
    const found = await this.find(wish, known)
    return found ? { found } : { reply }
  }

  private async find(
    { isMet }: Pick<Wish<Item, unknown>, 'isMet'>,
    known: ReadonlySet<unknown>,
  ): Promise<Item | undefined> {
    await this.own.refresh()
    const found = this.own.items().find((item) => !known.has(item.id) && isMet(item))
    if (found) this.unanswered = undefined
    return found
  }
}
