import { type ComponentType, type FunctionComponent, lazy, useState } from 'react'

export type LazyView<Props> = FunctionComponent<Props> & {
  /** Loads the code ahead of time: the view is then drawn at once, without a moment of waiting. */
  preload(): void
}

/** A view whose code is loaded when it is first shown; a load that failed is tried again on the next drawing. */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): LazyView<Props> {
  const loadView = async () => {
    View = await load()
    return { default: View }
  }
  const attempt = (): ComponentType<Props> =>
    lazy(() =>
      loadView().catch((error) => {
        View = attempt()
        throw error
      }),
    )
  let View = attempt()
  return Object.assign((props: Props) => <Pinned choose={() => View} props={props} />, {
    preload: () => void loadView().catch(() => {}),
  })
}

interface PinnedProps<Props> {
  choose: () => ComponentType<Props>
  props: Props
}

/** What is on screen keeps the type that it began with: another one would make it anew. */
function Pinned<Props extends object>({ choose, props }: PinnedProps<Props>) {
  const [View] = useState(choose)
  return <View {...props} />
}
