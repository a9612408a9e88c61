/** A promise that somebody else fulfils. */
export class Deferred<T = void> {
  resolve: (value: T) => void = () => {}
  readonly promise = new Promise<T>((resolve) => {
    this.resolve = resolve
  })
}
