const MAX_SIDE = 16_384
const MAX_PIXELS = 16_777_216

/** How large a picture may be drawn: engines show larger ones as nothing at all. */
export function fullMediaDecodeSize({ width, height }: { width: number; height: number }) {
  const scale = Math.min(
    1,
    MAX_SIDE / Math.max(width, height),
    Math.sqrt(MAX_PIXELS / width / height),
  )
  const scaled = (side: number) => Math.max(1, Math.floor(side * scale))
  return { width: scaled(width), height: scaled(height) }
}
