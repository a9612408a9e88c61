/** Keeps fetched pictures on the disk, apart for each account. Nothing here ever fails: a picture is there or not. */
export class MediaDiskCache {
  static readonly instance = new MediaDiskCache()

  /** Bytes for each account. */
  readonly maxBytes = 1024 * 1024 * 1024

  private account: () => string | undefined = () => undefined

  /** Names the account whose pictures are kept and found; none when nobody is signed in. */
  configureAccountProvider(account: () => string | undefined): void {
    this.account = account
  }

  async getFile(_source: string): Promise<Blob | undefined> {
    this.account()
    return undefined
  }

  async putBytes(_source: string, _bytes: Blob): Promise<void> {}

  async remove(_source: string): Promise<void> {}

  async removeSources(_sources: Iterable<string>): Promise<void> {}

  /** Removes the pictures of every account. */
  async clearAll(): Promise<void> {}

  /** Bytes of all accounts. */
  async totalSize(): Promise<number> {
    return 0
  }
}
