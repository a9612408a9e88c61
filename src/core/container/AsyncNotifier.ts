import { Notifier } from './Notifier'

/** A value that is loaded: the last good one stays while it is loaded again or when that fails. */
export type AsyncValue<T> =
  | { status: 'loading'; value?: T; error?: undefined }
  | { status: 'ready'; value: T; error?: undefined }
  | { status: 'failed'; value?: T; error: unknown }

export class AsyncNotifier<T> extends Notifier<AsyncValue<T>> {
  /** Settles with the load that is under way. */
  readonly future: Promise<T>
  private readonly abort = new AbortController()

  constructor(load: (signal: AbortSignal) => Promise<T>, previous: AsyncValue<T> | undefined) {
    super(
      previous && 'value' in previous
        ? { status: 'loading', value: previous.value }
        : { status: 'loading' },
    )
    this.future = load(this.abort.signal)
    this.future.then(
      (value) => this.publish({ status: 'ready', value }),
      (error) => this.publish({ ...this.state, status: 'failed', error }),
    )
  }

  override dispose(): void {
    super.dispose()
    this.abort.abort()
  }
}
