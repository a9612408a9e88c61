import type { CSSProperties } from 'react'

/** Ends a text after some lines, with an ellipsis. */
export function clampLines(maxLines: number | undefined): CSSProperties | undefined {
  if (maxLines === undefined) return undefined
  // Several lines end between two words; a single one has no room to give away.
  if (maxLines === 1) {
    return { display: 'block', overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' }
  }
  return {
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: maxLines,
    overflow: 'hidden',
  }
}
