import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useRef,
  useSyncExternalStore,
} from 'react'
import type { Container } from './Container'
import type { Provider } from './provider'

const ContainerContext = createContext<Container | undefined>(undefined)

export function ContainerScope({
  container,
  children,
}: {
  container: Container
  children: ReactNode
}) {
  return <ContainerContext value={container}>{children}</ContainerContext>
}

export function useContainer(): Container {
  const container = useContext(ContainerContext)
  if (!container) throw new Error('This view stands outside a ContainerScope')
  return container
}

/** The state, or a selection of it; the view is drawn again only when that changes. */
export function useWatch<State>(provider: Provider<State>): State
export function useWatch<State, Selected>(
  provider: Provider<State>,
  select: (state: State) => Selected,
  same?: (a: Selected, b: Selected) => boolean,
): Selected
export function useWatch(
  provider: Provider<unknown>,
  select: (state: unknown) => unknown = (state) => state,
  same: (a: unknown, b: unknown) => boolean = Object.is,
): unknown {
  const container = useContainer()
  const last = useRef<{ provider: unknown; select: unknown; state: unknown; value: unknown }>(
    undefined,
  )
  const subscribe = useCallback(
    (changed: () => void) => container.subscribe(provider, changed),
    [container, provider],
  )
  // The last selection is kept: React asks again and again and must get the same object for the same state.
  const snapshot = () => {
    const state = container.read(provider)
    const kept = last.current?.provider === provider ? last.current : undefined
    if (kept && kept.select === select && Object.is(kept.state, state)) return kept.value
    const next = select(state)
    const value = kept && same(kept.value, next) ? kept.value : next
    last.current = { provider, select, state, value }
    return value
  }
  return useSyncExternalStore(subscribe, snapshot)
}

/** The state holder or service, to call its methods. Redraws only when it is replaced. */
export function useNotifier<Holder>(provider: Provider<unknown, Holder>): Holder {
  const container = useContainer()
  const subscribe = useCallback(
    (changed: () => void) => container.subscribe(provider, changed),
    [container, provider],
  )
  return useSyncExternalStore(subscribe, () => container.notifier(provider))
}
