import { Timer } from '@/core/utils/Timer'

/** Who sends no sign of life for so long has stopped typing. */
const EXPIRY_MS = 8_000

interface Typist {
  readonly name: string
  readonly expiry: Timer
}

/** Who is typing in which conversation. */
export class TypingUsers {
  private readonly chats = new Map<string, Map<string, Typist>>()

  /** @param changed called with the id of a conversation in which somebody began or stopped */
  constructor(private readonly changed: (chatId: string) => void) {}

  /** The one heard of last comes last. */
  names(chatId: string): string[] {
    return [...(this.chats.get(chatId)?.values() ?? [])].map(({ name }) => name)
  }

  start(chatId: string, userId: string, name: string): void {
    const typists = this.chats.get(chatId) ?? new Map<string, Typist>()
    const expiry = typists.get(userId)?.expiry ?? new Timer()
    typists.delete(userId)
    this.chats.set(chatId, typists.set(userId, { name, expiry }))
    expiry.start(EXPIRY_MS, () => this.stop(chatId, userId))
    this.changed(chatId)
  }

  stop(chatId: string, userId: string): void {
    const typists = this.chats.get(chatId)
    const typist = typists?.get(userId)
    if (!typists || !typist) return
    typist.expiry.stop()
    typists.delete(userId)
    if (typists.size === 0) this.chats.delete(chatId)
    this.changed(chatId)
  }

  clear(chatId: string): void {
    const typists = this.chats.get(chatId)
    if (!typists) return
    for (const { expiry } of typists.values()) expiry.stop()
    this.chats.delete(chatId)
    this.changed(chatId)
  }

  dispose(): void {
    for (const typists of this.chats.values()) {
      for (const { expiry } of typists.values()) expiry.stop()
    }
    this.chats.clear()
  }
}
