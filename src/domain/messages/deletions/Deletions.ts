import { delay } from '@/core/utils/delay'
import { FreshRuns } from '@/core/utils/FreshRuns'
import { Listeners } from '@/core/utils/Listeners'
import { Retries } from '@/core/utils/Retries'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { isRefused } from '@/domain/api/isRefused'
import { type Preferences, preferences } from '@/platform/preferences'
import { type DeletingChats, Deletion } from './Deletion'

export interface DeletionsParts {
  /** The uuid of the signed-in user. */
  readonly account: string
  readonly chats: DeletingChats
  readonly disk?: Pick<Preferences, 'texts' | 'changeTexts'>
}

interface Wish {
  readonly deletion: Deletion
  /** The server may have heard of it long ago, and others may have written since. */
  isOld: boolean
}

/** A storage that hangs holds up nothing for longer. */
const PATIENCE_MS = 3_000

/**
 * What the signed-in user has deleted and the server has not confirmed. It is on the device before the server
 * is asked: a page that closes at once takes nothing of it along.
 */
export class Deletions {
  /** What the server says in the end to a deletion that it had to be told of. */
  readonly answers = new Listeners<{ deletion: Deletion; reply: ApiResponse }>()
  /** Settles when the deletions of earlier starts are known. */
  readonly loaded: Promise<unknown>

  private readonly key: string
  private readonly disk: Pick<Preferences, 'texts' | 'changeTexts'>
  private readonly wishes = new Set<Wish>()
  private readonly rounds = new FreshRuns(() => this.tellAll())
  private readonly retries = new Retries()
  private isOver = false

  constructor(private readonly parts: DeletionsParts) {
    this.key = `deletions@${parts.account}`
    this.disk = parts.disk ?? preferences
    this.loaded = Promise.race([this.read(), delay(PATIENCE_MS)])
  }

  /**
   * For what is gone from the screen already: the server is told until it has answered. Settles after the
   * first attempt.
   */
  async tell(...deletions: readonly Deletion[]): Promise<void> {
    if (deletions.length === 0) return
    for (const deletion of deletions) this.wishes.add({ deletion, isOld: false })
    await this.remember(deletions)
    await this.run()
  }

  /**
   * For what stays on the screen until the server has agreed. The user hears its answer, and may ask again;
   * only when the page closes before does the next start go on.
   */
  async ask(deletion: Deletion): Promise<ApiResponse> {
    await this.remember([deletion])
    if (this.isOver) return { code: -1, message: '' }
    const reply = await Deletion.request(this.parts.chats, deletion)
    if (!this.isOver) void this.forget(deletion)
    return reply
  }

  /** The server can be reached again. */
  async run(): Promise<void> {
    await this.loaded
    if (!this.isOver && this.wishes.size > 0) await this.rounds.run()
  }

  /** Of conversations, which the server may still list. */
  ofChats(): readonly Deletion[] {
    return [...this.wishes].flatMap(({ deletion }) => (deletion.kind === 'chat' ? deletion : []))
  }

  /** Somebody else signs in, or the client ends. What is left goes on with the next start. */
  dispose(): void {
    this.isOver = true
    this.retries.end()
  }

  /** One after another. */
  private async tellAll(): Promise<void> {
    // Asked for before somebody else signed in: it would go out in their name.
    if (this.isOver) return
    for (const wish of this.wishes) {
      const reply = await this.carryOut(wish)
      if (this.isOver) return
      if (reply.code !== 0 && !isRefused(reply)) {
        // Those behind it have waited as long.
        for (const waiting of this.wishes) waiting.isOld = true
        continue
      }
      if (reply.code !== 0) console.debug('[Message] Delete sync failed:', reply.message)
      this.wishes.delete(wish)
      void this.forget(wish.deletion)
      this.answers.tell({ deletion: wish.deletion, reply })
    }
    if (this.wishes.size > 0) this.retries.later(() => void this.run())
    else this.retries.end()
  }

  private async carryOut({ deletion, isOld }: Wish): Promise<ApiResponse> {
    const { chats } = this.parts
    if (isOld && deletion.last) {
      const newest = await chats.peekMessages(deletion.chatId, 1)
      const isOutdated = newest.data?.some(({ seq, createdAt }) =>
        Deletion.isBefore(deletion, { seq, time: createdAt.getTime() }),
      )
      if (newest.code !== 0 || isOutdated || this.isOver) return newest
    }
    return Deletion.request(chats, deletion)
  }

  private async read(): Promise<void> {
    try {
      const stored = (await this.disk.texts(this.key)) ?? []
      for (const deletion of stored.flatMap(Deletion.fromText)) {
        this.wishes.add({ deletion, isOld: true })
      }
    } catch (error) {
      console.debug('[Deletions] Not read:', error)
    }
  }

  private async remember(deletions: readonly Deletion[]): Promise<void> {
    const added = deletions.map(Deletion.toText)
    await Promise.race([this.write((texts) => [...texts, ...added]), delay(PATIENCE_MS)])
  }

  private forget(deletion: Deletion): Promise<void> {
    const done = Deletion.toText(deletion)
    return this.write((texts) => texts.filter((text) => text !== done))
  }

  private async write(change: (texts: readonly string[]) => readonly string[]): Promise<void> {
    try {
      await this.disk.changeTexts(this.key, change)
    } catch (error) {
      console.debug('[Deletions] Not written:', error)
    }
  }
}
