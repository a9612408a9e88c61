/** Given as its `ref` to what appears below the fold. */
export const showWhole = (part: HTMLElement | null): void =>
  part?.scrollIntoView({ block: 'nearest' })
