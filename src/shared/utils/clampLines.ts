import type { CSSProperties } from 'react'

/** Ends a text after some lines, with an ellipsis. */
export function clampLines(maxLines: number | undefined): CSSProperties | undefined {
  if (maxLines === undefined) return undefined
  return {
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: maxLines,
    overflow: 'hidden',
  }
}
