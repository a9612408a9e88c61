const ROWS = 3

/** Where a tile stands in one long grid that is seen page by page, each filled row after row. */
export function tilePlace(index: number, columns: number) {
  const page = Math.floor(index / (columns * ROWS))
  const onPage = index % (columns * ROWS)
  return {
    row: Math.floor(onPage / columns) + 1,
    column: page * columns + (onPage % columns) + 1,
    isFirstInRow: onPage % columns === 0,
  }
}

export function pageCount(tiles: number, columns: number): number {
  return Math.max(1, Math.ceil(tiles / (columns * ROWS)))
}

/** The last page is filled up with empty cells. */
export const cellCount = (tiles: number, columns: number): number =>
  pageCount(tiles, columns) * columns * ROWS
