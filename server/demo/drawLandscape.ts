import { type Colour, encodePng, mix } from './encodePng'

interface Scenery {
  sky: Colour
  horizon: Colour
  hills: Colour
  /** Moves the hills, so that no two pictures are the same. */
  shift: number
}

const sun: Colour = [255, 244, 214]

export interface PictureSize {
  width: number
  height: number
}

/** Hills under an evening sky, for the photos that people in the demo send each other. */
export function drawLandscape(scenery: Scenery, { width, height }: PictureSize): Buffer {
  const { sky, horizon, hills, shift } = scenery
  const shape = width / height
  return encodePng(width, height, (x, y) => {
    for (const distance of [1, 2, 3]) {
      const ridge =
        0.88 -
        distance * 0.11 +
        Math.sin(x * (3 + distance) + shift * distance) * 0.05 +
        Math.sin(x * 17 + shift) * 0.008 * distance
      if (y > ridge) return mix(hills, horizon, (distance - 1) * 0.3)
    }
    if (((x - 0.7) * shape) ** 2 + (y - 0.32) ** 2 < 0.004) return sun
    return mix(sky, horizon, Math.min(y * 1.5, 1))
  })
}
