import { Notifier } from './Notifier'

/** A value that is loaded: the last good one stays while it is loaded again or when that fails. */
export type AsyncValue<T> =
  | { status: 'loading'; value?: T; error?: undefined }
  | { status: 'ready'; value: T; error?: undefined }
  | { status: 'failed'; value?: T; error: unknown }

/** Thrown by a load that has learned that there is no value: the last good one goes, too. */
export class NoValue extends Error {
  override readonly name = 'NoValue'
}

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
      (error) => {
        const kept = error instanceof NoValue ? undefined : this.state
        this.publish({ ...kept, status: 'failed', error })
      },
    )
  }

  override dispose(): void {
    super.dispose()
    this.abort.abort()
  }
}
