import { type ComponentType, lazy } from 'react'

/** A view whose code is loaded when it is first shown; a load that failed is tried again on the next drawing. */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  const attempt = (): ComponentType<Props> =>
    lazy(async () => {
      try {
        return { default: await load() }
      } catch (error) {
        View = attempt()
        throw error
      }
    })
  let View = attempt()
  return (props: Props) => <View {...props} />
}
