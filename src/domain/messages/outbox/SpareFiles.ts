import { messageFiles } from '@/domain/storage/messageFiles'

/** Files that the server has by now, and that an open conversation still shows. */
export class SpareFiles {
  private readonly byChat = new Map<string, readonly string[]>()

  add(chatId: string, paths: readonly string[]): void {
    this.byChat.set(chatId, [...(this.byChat.get(chatId) ?? []), ...paths])
    void messageFiles.spare(paths)
  }

  /** Nobody looks at the conversation any more. */
  remove(chatId: string): void {
    void messageFiles.remove(this.byChat.get(chatId) ?? [])
    this.byChat.delete(chatId)
  }
}
