/*
 * Supplies the building blocks of a face: a round head with shaded skin, and sets of eyes, brows
 * and mouths that fit it. Features are placed for a head of radius 44 around 50, 50, and head puts
 * them in one group with the skin so that they move together. The entries are functions, so each
 * call makes new shapes.
 */
import { box, circle, group, oval, path, radial, stroke } from '../lottie.mjs'
import { blink } from './motions.mjs'

export const ink = '#5c3414'
const line = stroke(ink, 5)
/**
 * faces.mjs repeats this colour and the tongue's as literals, in scream, vomit and yum, so a
 * change here does not reach those.
 */
const inside = '#7d2a20'
const tongueRed = '#f4637c'
export const tearBlue = '#4db5f5'

/**
 * Three colours each, handed to radial in this order by skin. An unknown tone throws a TypeError
 * there, since undefined cannot be spread into arguments.
 */
const tones = {
  yellow: ['#ffec8f', '#ffd043', '#f6a723'],
  red: ['#ff9d6e', '#f4583d', '#cf2f2b'],
  hot: ['#ffb36b', '#f9703c', '#dd3b2a'],
  cold: ['#c9ecff', '#7cc3f7', '#4a93dd'],
  afraid: ['#a8d8ff', '#e5d68a', '#fcc944'],
  devil: ['#cfa0f5', '#9b5fd8', '#6d3aa8'],
}

/** A head with its features, which all move along. */
export const head = (motion, features, tone = 'yellow') =>
  group({ at: [50, 94], ...motion }, circle(50, 50, 44, skin(tone)), features)

/** Fear comes from above. */
export const skin = (tone) =>
  tone === 'afraid' ? radial([50, 4], 92, ...tones.afraid) : radial([50, 34], 62, ...tones[tone])

/** The same part on the other side of the face too. */
export const both = (...parts) => [parts, group({ at: [50, 50], scale: [-1, 1] }, ...parts)]

/**
 * Return types differ: open gives a single group, the others an array, and exploding_head relies
 * on that when it calls map on wide.
 */
export const eyes = {
  // The pivot is at the height of the eyes, 42, so they close in place.
  open: (time = 0.5) => group(blink([50, 42], time), both(oval(34, 42, 5, 7, ink))),
  /** Looks to one side. */
  aside: (x = 5) =>
    both(circle(34, 43, 8.5, '#fff')).concat(
      group(
        { move: { 0: [0, 0], 0.3: [x, 0], 0.8: [x, 0], 1: [0, 0] } },
        circle(34, 43, 4.5, ink),
        circle(66, 43, 4.5, ink),
      ),
    ),
  happy: () => both(path('M25 45 Q34 31 43 45', line)),
  closed: () => both(path('M25 41 Q34 50 43 41', line)),
  squeezed: () => both(path('M26 34 L42 42 L26 50', line)),
  wide: (pupil = 4.5) => both(circle(33, 41, 10.5, '#fff'), circle(33, 41, pupil, ink)),
  wink: () => [
    group(blink([34, 42], 0.75), oval(34, 42, 5, 7, ink)),
    path('M57 45 Q66 34 75 45', line),
  ],
}

export const brows = {
  raised: () => both(path('M26 27 Q34 21 42 26', stroke(ink, 4))),
  worried: () => both(path('M24 31 Q33 28 40 22', stroke(ink, 4))),
  angry: () => both(path('M23 27 Q33 29 42 36', stroke(ink, 5))),
}

/**
 * Most shapes centre on x 50 near y 70, the pivot that callers pass to pulse.
 */
export const mouths = {
  smile: () => path('M31 61 Q50 81 69 61', line),
  small: () => path('M40 65 Q50 73 60 65', line),
  laugh: () => [
    path('M26 55 H74 C74 73 64 83 50 83 C36 83 26 73 26 55 Z', inside),
    path('M29 55 H71 L69 62 H31 Z', '#fff'),
    path('M34 77 C39 69 61 69 66 77 C61 82 56 83 50 83 C44 83 39 82 34 77 Z', tongueRed),
  ],
  frown: () => path('M34 73 Q50 58 66 73', line),
  flat: () => path('M36 69 H64', line),
  crooked: () => path('M36 71 Q50 64 65 65', line),
  wavy: () => path('M31 70 C34 60 40 60 43 67 C46 74 52 74 55 67 C58 60 65 60 69 70', line),
  round: (rx = 8, ry = 10) => oval(50, 70, rx, ry, inside),
  kiss: () => path('M46 60 Q58 61 49 66.500 Q58 72 46 74', stroke(ink, 4.5)),
  wail: () => [
    path('M30 79 C30 66 38 58 50 58 C62 58 70 66 70 79 C64 76 36 76 30 79 Z', inside),
    path('M38 76 C42 70 58 70 62 76 Z', tongueRed),
  ],
  teeth: () => [
    box(50, 67, 46, 18, 8, ink),
    box(50, 67, 41, 13, 5.5, '#fff'),
    path('M40 60 V74 M50 60 V74 M60 60 V74 M30 67 H70', stroke('#c9b8a8', 1.8)),
  ],
  tongue: (motion) => [
    path('M30 60 H70 C70 72 61 78 50 78 C39 78 30 72 30 60 Z', inside),
    group(
      motion,
      path('M40 68 H60 V82 C60 95 40 95 40 82 Z', tongueRed),
      path('M50 70 V82', stroke('#d4435f', 2.2)),
    ),
  ],
}

export const blush = () => group({ fade: 0.55 }, both(oval(22, 58, 8, 5.5, '#ff7a59')))
