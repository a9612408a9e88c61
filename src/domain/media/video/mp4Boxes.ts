export interface Mp4Box {
  readonly type: string
  readonly start: number
  /** Where its content begins. */
  readonly body: number
  readonly end: number
}

/** The boxes that lie in this one, up to the first that does not fit. */
export function* mp4Boxes(
  view: DataView,
  { body, end }: Pick<Mp4Box, 'body' | 'end'>,
): Generator<Mp4Box> {
  for (let start = body; start + 8 <= end; ) {
    const given = view.getUint32(start)
    const header = given === 1 ? 16 : 8
    if (start + header > end) return
    const size = sizeOf(view, start) || end - start
    if (size < header || start + size > end) return
    yield { type: typeAt(view, start + 4), start, body: start + header, end: start + size }
    start += size
  }
}

/** 0 means as far as there is room, and 1 that the size follows in 64 bits. */
function sizeOf(view: DataView, start: number): number {
  const size = view.getUint32(start)
  return size === 1 ? Number(view.getBigUint64(start + 8)) : size
}

/** The four letters that name a kind. */
export const typeAt = (view: DataView, offset: number): string =>
  String.fromCharCode(...[0, 1, 2, 3].map((index) => view.getUint8(offset + index)))
