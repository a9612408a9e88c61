// Videos and recordings, put together from their boxes.

export type Bytes = readonly number[]

export const int32 = (value: number): Bytes =>
  [24, 16, 8, 0].map((shift) => (value >>> shift) & 255)
export const int64 = (value: number): Bytes => [...int32(0), ...int32(value)]

export function box(type: string, ...content: Bytes[]): Bytes {
  const body = content.flat()
  return [...int32(body.length + 8), ...letters(type), ...body]
}

export const letters = (text: string): Bytes => [...text].map((letter) => letter.charCodeAt(0))
