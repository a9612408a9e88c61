import type { PressPoint } from '@/shared/utils/pressHandlers'

/** All in pixels. */
interface Size {
  readonly width: number
  readonly height: number
}

const REACTIONS_HEIGHT = 48
const WIDTH = 320
const COLUMNS = 5
const ROW = { least: 48, most: 66 }
const EMOJIS = { least: 140, most: 280 }
/** Between the finger and the menu. */
const GAP = 16
const POINTER = { size: 12, margin: 18 }

/**
 * Where the menu stands in the free part of the screen: above the finger, below it where there is no
 * room above, and over it where there is no room at all.
 * @param count of the actions in its grid; undefined while emojis take the grid's place
 */
export function placeMenu(
  area: Size,
  at: PressPoint,
  { count, hasReactions = true }: { count: number | undefined; hasReactions?: boolean },
) {
  const reactionsHeight = hasReactions ? REACTIONS_HEIGHT : 0
  const columns = Math.min(Math.max(count ?? 0, 1), COLUMNS)
  const rows = Math.ceil((count ?? 0) / columns)
  const free = area.height - reactionsHeight
  const rowHeight = clamp(free / Math.max(rows, 1), ROW.least, ROW.most)
  const bodyHeight = count === undefined ? clamp(free, EMOJIS.least, EMOJIS.most) : rows * rowHeight

  const width = Math.min(area.width, WIDTH)
  const height = Math.min(area.height, reactionsHeight + bodyHeight)
  const needed = height + GAP
  const fitsBelow = area.height - at.y >= needed
  const isAbove = at.y >= needed || (!fitsBelow && at.y > area.height / 2)
  const left = clamp(at.x - width / 2, 0, area.width - width)
  const top = clamp(isAbove ? at.y - needed : at.y + GAP, 0, area.height - height)
  const edge = isAbove ? top + height : top
  const isBeside = isAbove ? at.y - edge > POINTER.size / 2 : edge - at.y > POINTER.size / 2
  return {
    box: { left, top, width, height },
    columns,
    rowHeight,
    bodyHeight,
    /** The middle of the corner that points at the finger. */
    pointer: isBeside
      ? { left: clamp(at.x, left + POINTER.margin, left + width - POINTER.margin), top: edge }
      : undefined,
  }
}

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))
