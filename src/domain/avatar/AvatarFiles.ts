import { keyValueStore } from '@/platform/KeyValueStore'

const DAY = 24 * 60 * 60 * 1000
const KEPT_UNUSED_FOR = 30 * DAY
const MAX_FILES = 500

interface AvatarFile {
  readonly url: string
  readonly picture: Blob
  /** Milliseconds since 1970, right to the day. */
  readonly used: number
}

/**
 * The avatars on the disk. They are listed in memory once, so that a row which scrolls into view
 * has its picture at once; the bytes themselves stay on the disk.
 */
export class AvatarFiles {
  private readonly store = keyValueStore('avatarCache')
  /** The one that was used last stands last. */
  private readonly files = new Map<string, AvatarFile>()
  private opening: Promise<void> | undefined

  /** Before this has ended, no picture is found. Never fails: a broken store is an empty one. */
  open(): Promise<void> {
    this.opening ??= this.read().catch((error) => console.debug('[Avatar] Not read:', error))
    return this.opening
  }

  find(url: string): Blob | undefined {
    const file = this.files.get(url)
    if (!file) return undefined
    const now = Date.now()
    if (now - file.used > DAY) this.write({ ...file, used: now })
    else this.moveToEnd(file)
    return file.picture
  }

  keep(url: string, picture: Blob): void {
    this.write({ url, picture, used: Date.now() })
    const [oldest] = this.files.keys()
    if (this.files.size > MAX_FILES && oldest !== undefined) void this.remove(oldest)
  }

  async remove(url: string): Promise<void> {
    this.files.delete(url)
    await this.store.remove(url).catch((error) => console.debug('[Avatar] Not removed:', error))
  }

  async totalSize(): Promise<number> {
    await this.open()
    return [...this.files.values()].reduce((sum, { picture }) => sum + picture.size, 0)
  }

  async clear(): Promise<void> {
    await this.open()
    this.files.clear()
    await this.store.clear()
  }

  private async read(): Promise<void> {
    const files = (await this.store.values()) as AvatarFile[]
    const oldestKept = Date.now() - KEPT_UNUSED_FOR
    for (const file of files.sort((a, b) => a.used - b.used)) {
      if (file.used < oldestKept) void this.remove(file.url)
      else if (!this.files.has(file.url)) this.files.set(file.url, file)
    }
  }

  private write(file: AvatarFile): void {
    this.moveToEnd(file)
    this.store.set(file.url, file).catch((error) => console.debug('[Avatar] Not kept:', error))
  }

  private moveToEnd(file: AvatarFile): void {
    this.files.delete(file.url)
    this.files.set(file.url, file)
  }
}
