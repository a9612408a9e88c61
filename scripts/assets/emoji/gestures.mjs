/*
 * Draws the hand signs, mostly from rimmed pieces whose rims and surfaces are layered by laid or
 * grown. Inner groups carry the motion, while outer ones turn, flip or mirror it, so one drawing
 * serves several directions.
 */
import { group, oval, path, stroke } from '../lottie.mjs'
import { both } from './faceParts.mjs'
import { ball, bone, burst, grown, hand, laid, openHand, pad } from './handParts.mjs'
import { blink, hover, pulse, sway } from './motions.mjs'

const gesture = (seconds, ...parts) => ({ seconds, parts })
/**
 * Marks a folded finger. hand compares with undefined, so 0 is no substitute: it means a raised
 * finger that does not lean, as in ok.
 */
const no = undefined

/**
 * Thumb and palm share one rim, while the fingers keep their own and so show as separate. They
 * stand 11 apart but measure 13.7 with rims, so each covers the edge of the one before.
 */
const thumbUp = () => [
  grown(bone('M40 52 C46 42 47 32 46 22', 14), pad(38, 66, 34, 44, 13)),
  laid(...[50, 61, 72, 83].map((y) => pad(62, y, 34, 10.5, 5.2))),
]

/** The tip of the index finger goes to and fro. */
const pointing = (turn) =>
  gesture(
    1.2,
    group(
      { at: [50, 50], turn },
      group(hover(0, -7), group({ move: [5, 0] }, hand([1, no, no, no]))),
    ),
  )

/**
 * A side of -1 mirrors the motion too, so the two hands swing towards each other.
 */
const clapping = (side) =>
  group(
    { at: [50, 50], scale: [side, 1] },
    group(
      {
        at: [50, 90],
        move: { 0: [-16, 0], 0.5: [-6, 0], 1: [-16, 0] },
        turn: { 0: -8, 0.5: 10, 1: -8 },
        scale: 0.72,
      },
      openHand(),
    ),
  )

const folded = both(
  path('M34 78 H50 V98 H28 Z', '#4a8fe0'),
  path('M51 8 C44 8 42 14 41 22 L37 50 C30 58 28 68 32 80 L51 84 Z', '#dd8d15'),
  path('M50 10 C45 10 44 15 43 23 L39 51 C32 59 31 68 34 78 L50 82 Z', '#ffcf4a'),
  path('M50 12 V56', stroke('#dd8d15', 1.6)),
  laid(bone('M39 66 L46 52', 7)),
)

/**
 * The rim of the biceps goes under the arm and its surface over it, which melts the bulge into the
 * arm without a line between them. Both pulses must stay equal, or the rim would come apart from
 * the surface.
 */
const arm = (biceps) => [
  group(pulse(1.14, [58, 78]), biceps.rim),
  grown(bone('M26 78 L34 36', 20), bone('M27 80 H84', 22)),
  group(pulse(1.14, [58, 78]), biceps.surface),
]

/**
 * thumbs_down flips the swaying thumb in an outer group, so the pivot of the sway is flipped along
 * with it.
 */
export const gestures = {
  thumbs_up: gesture(1.4, group(sway(9, [44, 88]), thumbUp())),
  thumbs_down: gesture(
    1.4,
    group({ at: [50, 50], scale: [1, -1] }, group(sway(9, [44, 88]), thumbUp())),
  ),
  clap: gesture(0.7, clapping(1), clapping(-1), burst(50, 22)),
  wave: gesture(1, group(sway(16, [52, 92]), openHand())),
  ok: gesture(
    1.6,
    group(
      sway(6, [50, 90]),
      hand([no, 0, 5, 10], 'none'),
      laid(ball(33, 60, 14)),
      oval(33, 60, 7, 7.5, '#dd8d15'),
      oval(33, 60, 5.5, 6, '#ffffff'),
    ),
  ),
  muscle: gesture(
    1.2,
    arm(ball(58, 66, 17)),
    laid(pad(42, 26, 34, 24, 9)),
    laid(pad(52, 19, 14, 9, 4.5), pad(52, 29, 14, 9, 4.5)),
  ),
  pray: gesture(2, group(hover(0, 3), folded)),
  eyes: gesture(
    2.4,
    both(oval(28, 50, 20, 27, '#8a97a6'), oval(28, 50, 17.5, 24.5, '#ffffff')),
    group(
      { move: { 0: [-6, 3], 0.15: [-6, 3], 0.3: [8, 3], 0.65: [8, 3], 0.8: [-6, 3], 1: [-6, 3] } },
      group(
        blink([50, 50], 0.48),
        oval(28, 50, 9, 12, '#3a2a20'),
        oval(72, 50, 9, 12, '#3a2a20'),
        oval(31, 45, 3, 4, '#ffffff'),
        oval(75, 45, 3, 4, '#ffffff'),
      ),
    ),
  ),
  raised_hands: gesture(
    1,
    both(group({ at: [0, 100], move: [-3, 0], scale: 0.6 }, group(hover(0, -14), openHand()))),
    burst(50, 24),
  ),
  point_up: pointing(0),
  point_down: pointing(180),
  point_left: pointing(-90),
  point_right: pointing(90),
  fist: gesture(
    1.2,
    group(
      pulse(1.1, [50, 70]),
      group({ at: [50, 66], move: [0, -14], scale: 1.35 }, hand([no, no, no, no])),
    ),
  ),
  v_sign: gesture(1.6, group(sway(8, [50, 90]), hand([-6, 8, no, no]))),
  call_me: gesture(1, group(sway(10, [50, 80]), hand([no, no, no, 13], 'out'))),
  love_you: gesture(1.4, group(sway(8, [50, 90]), hand([-3, no, no, 8], 'out'))),
}
