/*
 * Draws a head and shoulders as a PNG by testing each pixel against a few ellipses, placed in
 * fractions of the picture. The first test that holds gives the colour, so their order is the
 * layering, from front to back.
 */
import { type Colour, encodePng, mix } from './encodePng'

export interface Look {
  background: Colour
  skin: Colour
  hair: Colour
  shirt: Colour
  hasLongHair?: boolean
}

const white: Colour = [255, 255, 255]

/** A plain head and shoulders, enough to tell people apart in a list. */
export function drawPortrait({ background, skin, hair, shirt, hasLongHair }: Look): Buffer {
  return encodePng(160, 160, (x, y) => {
    const isIn = (cx: number, cy: number, rx: number, ry: number) =>
      ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 < 1
    // Above 0.36 the face gives way to the hair tested next, which makes the fringe.
    if (isIn(0.5, 0.47, 0.15, 0.19) && y > 0.36) return skin
    if (isIn(0.5, 0.42, 0.2, 0.21) && y < 0.48) return hair
    if (isIn(0.5, 1.02, 0.36, 0.32)) return shirt
    if (Math.abs(x - 0.5) < 0.06 && y > 0.6) return mix(skin, shirt, 0.15)
    if (hasLongHair && isIn(0.5, 0.52, 0.22, 0.28)) return hair
    return mix(background, white, 0.35 * (1 - y))
  })
}
