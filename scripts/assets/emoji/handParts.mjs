import { box, circle, group, path, stroke } from '../lottie.mjs'

const light = '#ffcf4a'
const edge = '#dd8d15'

/** A piece of a hand has a rim, which pieces drawn later may cover, and a surface. */
export const bone = (d, width) => ({
  rim: path(d, stroke(edge, width + 3.2)),
  surface: path(d, stroke(light, width)),
})
export const pad = (x, y, width, height, radius) => ({
  rim: box(x, y, width + 3.2, height + 3.2, radius + 1.6, edge),
  surface: box(x, y, width, height, radius, light),
})
export const ball = (x, y, r) => ({
  rim: circle(x, y, r + 1.6, edge),
  surface: circle(x, y, r, light),
})

/** Pieces that lie on one another. */
export const laid = (...pieces) => pieces.map(({ rim, surface }) => [rim, surface])
/** Pieces that grow into one another: one rim runs around them all. */
export const grown = (...pieces) => [
  pieces.map(({ rim }) => rim),
  pieces.map(({ surface }) => surface),
]

const bases = [32, 44, 56, 67.5]
const lengths = [32, 37, 33, 24]

/**
 * A hand that stands upright, 100 by 100.
 * @param shown For the index, middle, ring and little finger: how far it leans, or nothing when it is folded.
 * @param thumb `out`, or `across` the folded fingers.
 */
export function hand(shown, thumb = 'across') {
  const palm = pad(50, 68, 46, 36, 15)
  const straight = shown.flatMap((lean, n) =>
    lean === undefined ? [] : bone(`M${bases[n]} 60 L${bases[n] + lean} ${54 - lengths[n]}`, 10),
  )
  const folded = shown.flatMap((lean, n) =>
    lean === undefined ? pad(bases[n], 58, 11, 20, 5.5) : [],
  )
  return [
    palm.rim,
    laid(...straight),
    thumb === 'out' && laid(bone('M36 76 L13 58', 11)),
    palm.surface,
    laid(...folded),
    thumb === 'across' && laid(bone('M31 74 L53 71', 10)),
  ]
}

export const openHand = () => hand([-5, -1, 3, 8], 'out')

/** Small strokes that fly away from a point, as from a blow. */
export const burst = (x, y, color = '#f7a823') =>
  group(
    {
      at: [x, y],
      scale: { 0: 0.6, 0.5: 1.1, 1: 0.6 },
      fade: { 0: 0, 0.5: 1, 1: 0 },
    },
    path(
      `M${x} ${y - 5} V${y - 13} M${x - 9} ${y - 3} L${x - 14} ${y - 9} M${x + 9} ${y - 3} L${x + 14} ${y - 9}`,
      stroke(color, 3.5),
    ),
  )
