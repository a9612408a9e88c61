import type { Container } from './Container'
import type { Provider } from './provider'

export type Listener<T> = (next: T, previous: T | undefined) => void

export interface ListenOptions {
  /** Also call the listener at once with the current state. */
  immediately?: boolean
}

export interface Listen {
  <State>(provider: Provider<State>, listener: Listener<State>, options?: ListenOptions): () => void
  <State, Selected>(
    provider: Provider<State>,
    select: (state: State) => Selected,
    listener: Listener<Selected>,
    options?: ListenOptions,
  ): () => void
}

/** What a provider sees of the container while its value lives. */
export interface Ref {
  readonly container: Container
  /** False once the value that was made with this reference has been disposed or replaced. */
  readonly mounted: boolean
  /** The current state, without following it. */
  read<State>(provider: Provider<State>): State
  /** The state holder or service itself, to call its methods. */
  notifier<Holder>(provider: Provider<unknown, Holder>): Holder
  /** The current state; this provider's value is made anew when it (or the selection) changes. */
  watch<State>(provider: Provider<State>): State
  watch<State, Selected>(
    provider: Provider<State>,
    select: (state: State) => Selected,
    same?: (a: Selected, b: Selected) => boolean,
  ): Selected
  /** Calls the listener on every change, of the state or of a selection, until this value is disposed. */
  listen: Listen
  invalidate(provider: Provider<unknown>): void
  /** Has this provider's own value made anew. */
  readonly invalidateSelf: () => void
  onDispose(callback: () => void): void
  /** Keeps the value although nobody listens, until the returned function is called. */
  keepAlive(): () => void
}
