/*
 * Composes the faces from the shared head, eyes, brows and mouths, adding tears, hearts, hands or
 * steam where needed. What is passed inside head moves with it, while parts given after it move on
 * their own and are painted over it. Each entry pairs a duration with its parts, and small helpers
 * above the table prepare the pieces that recur or need several nested groups. Mirrored pieces are
 * drawn for the left side only, and both supplies the right one, motion included.
 */
import { circle, group, oval, path, stroke } from '../lottie.mjs'
import { blush, both, brows, eyes, head, ink, mouths, skin, tearBlue } from './faceParts.mjs'
import { bone, laid, openHand, pad } from './handParts.mjs'
import { bounce, drift, hover, nod, pulse, shake, sway } from './motions.mjs'
import { cloud, drop, heart, star } from './shapes.mjs'

/**
 * An empty motion for head, which then keeps just its default pivot. It suits faces whose features
 * alone move, and devil, where an outer group already tilts head and horns together.
 */
const still = {}
/**
 * Rocks the head on its chin: the circle has its centre at y 50 and a radius of 44, so its lowest
 * point is at 94. head spreads the motion after its own pivot, so a pivot in the motion would win;
 * here the two agree.
 */
const tilt = (degrees = 6) => sway(degrees, [50, 94])
/**
 * Everything after the duration becomes a part, painted in that order, so hands and hearts listed
 * after head lie on top of it.
 */
const face = (seconds, ...parts) => ({ seconds, parts })

/**
 * The pulse has its pivot at the heart's own centre, 33, 41, so the heart swells in place and does
 * not wander. Mirroring about x 50 puts the second one at 67. If the heart is moved, both pairs of
 * coordinates have to change.
 */
const heartEyes = both(group(pulse(1.25, [33, 41], 2), heart(33, 41, 1.25)))
const starEyes = both(
  group(pulse(1.25, [33, 41], 2), star(33, 41, 1.2, '#fff6d6'), star(33, 41, 0.95, '#f2603c')),
)

/**
 * Falls straight down, since the sideways distance is 0, with to as the length of the fall. It is
 * used inside head, so it also follows the head's motion. Giving two tears different spans, as hot
 * does with 0 to 0.8 and 0.2 to 1, keeps them from falling in step.
 */
const tear = (x, y, to, from, until) => group(drift(0, to, from, until), drop(x, y, 0.75))
/**
 * The pivot is next to the top edge at y 47, so the flow stays attached to the eye while its lower
 * end moves: the corners at y 88 rise to 48 + 40 * 0.9 = 84 at the start and end of the loop. This
 * is a single value, not a function, and loudly_crying mirrors it for the other eye.
 */
const stream = group(
  { at: [34, 48], scale: { 0: [1, 0.9], 0.5: [1.12, 1], 1: [1, 0.9] } },
  path('M28 47 H40 L42 88 C38 94 30 94 26 88 Z', tearBlue),
)
/**
 * The letter is drawn around the origin, so the inner group can scale it first and then carry it
 * to x, y. Drifting happens in the outer group and is therefore not scaled, so small and large
 * letters travel equally far. With x 82, y 18 and size 1.2 the strokes run from 76 to 88 across
 * and from about 10.8 to 25.2 down.
 */
const letterZ = (x, y, size, from, until) =>
  group(
    drift(8, -16, from, until),
    group({ move: [x, y], scale: size }, path('M-5 -6 H5 L-5 6 H5', stroke('#4a7fd6', 4))),
  )
/**
 * The drift to the left sits inside the mirrored part, so the right puff goes to the right and
 * both blow away from the face.
 */
const steam = both(group(drift(-12, 6, 0.1, 0.8), cloud(24, 66, 0.75, '#ffffff')))
/** An open hand on each side, its thumb towards the face. */
const hands = (x, y, size, turn, motion) =>
  both(group({ at: [50, 50], move: [x, y], scale: size, turn }, group(motion, openHand())))
/**
 * Three strokes cross at x, y, one level and two slanted, which gives six arms. For 50, 16 the
 * level one runs from 46 to 54, and the slanted ones reach from y 12.5 to 19.5.
 */
const snow = (x, y) =>
  path(
    `M${x - 4} ${y} H${x + 4} M${x - 2} ${y - 3.5} L${x + 2} ${y + 3.5} M${x + 2} ${y - 3.5} L${x - 2} ${y + 3.5}`,
    stroke('#ffffff', 1.6),
  )

/**
 * exploding_head does without head, because its skull has a jagged top; it fills its own outline
 * with skin and lowers the features to fit, the eyes by 12 and the mouth by 8. The map call moves
 * the left eye and its mirrored twin alike, as a vertical shift is the same on both sides. The
 * blast comes last and covers the jagged edge. In scream and hug the hands stand outside head, so
 * they keep their own rhythm and lie over the face.
 */
export const faces = {
  joy: face(
    1.2,
    head(tilt(), [eyes.happy(), mouths.laugh()]),
    both(group(pulse(1.18, [20, 52], 2), group({ at: [18, 54], turn: 35 }, drop(15, 56, 1.15)))),
  ),
  laughing: face(1, head(bounce(5), [eyes.squeezed(), mouths.laugh()])),
  smiling: face(2.4, head(nod, [blush(), eyes.happy(), mouths.smile()])),
  wink: face(2, head(tilt(5), [eyes.wink(), mouths.smile()])),
  heart_eyes: face(1.6, head(bounce(4), [heartEyes, mouths.laugh()])),
  blush: face(
    2.6,
    head(tilt(4), [blush(), eyes.happy(), mouths.smile()]),
    group(drift(-3, -10, 0, 0.75), heart(16, 30, 0.9)),
    group(drift(3, -10, 0.25, 1), heart(84, 36, 1.05)),
    group(drift(2, -8, 0.1, 0.9), heart(74, 84, 0.85)),
  ),
  yum: face(
    1.6,
    head(tilt(4), [
      eyes.happy(),
      mouths.smile(),
      group(
        { at: [62, 68], turn: { 0: -12, 0.5: 14, 1: -12 } },
        path('M55 72 L68 64 C76 72 66 86 58 79 Z', '#f4637c'),
      ),
    ]),
  ),
  relieved: face(3, head(nod, [brows.raised(), eyes.closed(), mouths.small()])),
  star_eyes: face(1.4, head(bounce(5), [starEyes, mouths.laugh()])),
  smirk: face(
    2.4,
    head(tilt(3), [
      eyes.aside(4),
      path('M22 34 H44 M56 34 H78', stroke(ink, 4.5)),
      path('M36 70 C48 73 60 70 68 60', stroke(ink, 5)),
    ]),
  ),
  unamused: face(
    3,
    head(still, [
      eyes.aside(-5),
      path('M22 36 H44 M56 36 H78', stroke(ink, 5)),
      path('M38 71 Q50 64 62 71', stroke(ink, 5)),
    ]),
  ),
  sweat: face(
    2,
    head(nod, [eyes.closed(), mouths.frown(), group(drift(0, 18, 0, 0.9), drop(76, 22, 1))]),
  ),
  pensive: face(3.4, head(hover(0, 5), [brows.worried(), eyes.closed(), mouths.flat()])),
  confused: face(2.4, head(tilt(7), [eyes.open(), mouths.crooked()])),
  confounded: face(0.9, head(shake(2, 3), [brows.worried(), eyes.squeezed(), mouths.wavy()])),
  kissing: face(1.8, head(tilt(3), [eyes.open(), group(pulse(1.25, [48, 67]), mouths.kiss())])),
  kiss: face(
    2,
    head(tilt(4), [eyes.wink(), group(pulse(1.2, [48, 67]), mouths.kiss())]),
    group(drift(14, -22, 0.25, 0.95), heart(70, 74, 1.2)),
  ),
  kissing_closed: face(
    2,
    head(tilt(4), [blush(), eyes.happy(), group(pulse(1.25, [48, 67]), mouths.kiss())]),
  ),
  stuck_out: face(
    1.2,
    head(nod, [
      eyes.open(),
      mouths.tongue({ at: [50, 68], scale: { 0: 1, 0.5: [1, 1.22], 1: 1 } }),
    ]),
  ),
  wink_tongue: face(
    1.2,
    head(tilt(8), [eyes.wink(), mouths.tongue({ at: [50, 68], turn: { 0: -8, 0.5: 8, 1: -8 } })]),
  ),
  disappointed: face(3, head(hover(0, 4), [brows.worried(), eyes.closed(), mouths.frown()])),
  worried: face(2.4, head(tilt(3), [brows.worried(), eyes.open(), mouths.frown()])),
  surprised: face(1.8, head(still, [eyes.open(), group(pulse(1.25, [50, 70]), mouths.round())])),
  crying: face(
    2,
    head(nod, [brows.worried(), eyes.open(), mouths.frown(), tear(30, 56, 26, 0.1, 0.95)]),
  ),
  triumph: face(1.4, head(shake(1.5, 3), [brows.angry(), eyes.closed(), mouths.frown(), steam])),
  frowning: face(2.2, head(still, [eyes.open(), group(pulse(1.12, [50, 70]), mouths.wail())])),
  anguished: face(
    1.8,
    head(tilt(3), [brows.worried(), eyes.open(), group(pulse(1.15, [50, 70]), mouths.wail())]),
  ),
  fearful: face(
    0.8,
    head(shake(1.5, 3), [brows.worried(), eyes.wide(3.5), mouths.wail()], 'afraid'),
  ),
  weary: face(2, head(tilt(6), [brows.worried(), eyes.closed(), mouths.wail()])),
  sleepy: face(
    2.6,
    head(nod, [brows.raised(), eyes.closed(), mouths.round(5, 6)]),
    group(
      { at: [58, 56], scale: { 0: 0.5, 0.6: 1.15, 1: 0.5 } },
      circle(68, 64, 12, '#a9dcfb'),
      circle(64, 60, 3, '#ffffff'),
    ),
  ),
  tired: face(1, head(shake(2, 2), [eyes.squeezed(), mouths.wail()])),
  grimacing: face(0.8, head(shake(1, 3), [eyes.open(), mouths.teeth()])),
  loudly_crying: face(
    0.9,
    head(shake(1.2, 2), [
      brows.worried(),
      eyes.closed(),
      group({ move: [0, 3] }, mouths.wail()),
      both(stream),
    ]),
  ),
  scream: face(
    0.8,
    head(shake(1.3, 3), [eyes.wide(3), oval(50, 72, 9, 14, '#7d2a20')], 'afraid'),
    hands(33, 20, 0.42, 4, shake(3, 3)),
  ),
  astonished: face(
    1.6,
    head(still, [brows.raised(), eyes.wide(4), group(pulse(1.2, [50, 71]), mouths.round(10, 12))]),
  ),
  flushed: face(
    2.4,
    head(still, [
      group({ fade: { 0: 0.5, 0.5: 1, 1: 0.5 } }, both(oval(22, 60, 10, 6.5, '#ff7a59'))),
      eyes.wide(5),
      mouths.flat(),
    ]),
  ),
  angry: face(0.9, head(shake(1.8, 3), [brows.angry(), eyes.open(0.2), mouths.frown()], 'red')),
  thinking: face(
    2.6,
    head(tilt(4), [
      path('M25 28 Q34 23 43 29 M57 22 Q66 15 75 24', stroke(ink, 4)),
      eyes.open(),
      path('M38 66 Q49 61 60 65', stroke(ink, 5)),
    ]),
    group(
      sway(4, [30, 96]),
      laid(bone('M28 88 L26 68', 9), bone('M32 88 L62 77', 9), pad(32, 90, 27, 16, 8)),
    ),
  ),
  sunglasses: face(
    2.4,
    head(tilt(4), [
      mouths.smile(),
      group(
        { move: { 0: [0, -3], 0.3: [0, 0], 0.8: [0, 0], 1: [0, -3] } },
        path('M14 34 H86 L84 40 H16 Z', '#22262c'),
        both(
          path('M17 35 H47 C47 52 41 57 32 57 C22 57 17 50 17 35 Z', '#22262c'),
          path('M23 41 L32 41 L26 50 Z', '#5d6876'),
        ),
      ),
    ]),
  ),
  hot: face(
    1.2,
    head(
      tilt(3),
      [
        brows.worried(),
        eyes.closed(),
        mouths.tongue({ at: [50, 68], scale: { 0: 1, 0.5: [1, 1.15], 1: 1 } }),
        tear(18, 40, 24, 0, 0.8),
        tear(82, 30, 26, 0.2, 1),
      ],
      'hot',
    ),
  ),
  cold: face(
    0.7,
    head(
      shake(1.6, 3),
      [
        brows.worried(),
        eyes.open(),
        mouths.teeth(),
        both(path('M10 62 L14 78 L18 66 L22 84 L27 70 Z', '#e8f7ff')),
        snow(50, 16),
        snow(28, 18),
        snow(74, 20),
      ],
      'cold',
    ),
  ),
  hug: face(
    1.8,
    head(bounce(4), [blush(), eyes.happy(), mouths.smile()]),
    hands(27, 27, 0.5, -6, sway(10, [50, 90])),
  ),
  shush: face(
    2.4,
    head(tilt(3), [brows.raised(), eyes.open(), mouths.round(6, 5)]),
    group(
      hover(0, -3),
      laid(bone('M50 56 V88', 10), pad(56, 90, 30, 16, 8), bone('M45 86 L58 84', 8)),
    ),
  ),
  vomit: face(
    1,
    head(nod, [
      eyes.squeezed(),
      oval(50, 66, 15, 9, '#7d2a20'),
      group(
        { at: [50, 64], scale: { 0: [1, 0.9], 0.5: [1.08, 1.04], 1: [1, 0.9] } },
        path('M38 66 H62 C62 76 66 80 68 90 C60 97 40 97 32 90 C34 80 38 76 38 66 Z', '#8ccf3f'),
        path('M46 70 V84 M55 72 V88', stroke('#6bae27', 3)),
      ),
    ]),
  ),
  sleeping: face(
    2.8,
    head(nod, [eyes.closed(), group(pulse(1.3, [50, 70]), mouths.round(6, 7))]),
    letterZ(70, 30, 0.9, 0, 0.7),
    letterZ(82, 18, 1.2, 0.25, 0.98),
  ),
  devil: face(
    1.6,
    group(
      tilt(5),
      both(path('M14 34 C2 22 6 8 10 2 C14 12 24 16 32 16 Z', '#7c45b8')),
      head(still, [brows.angry(), eyes.open(), mouths.smile()], 'devil'),
    ),
  ),
  angel: face(
    2.4,
    head(nod, [blush(), eyes.happy(), mouths.smile()]),
    group(
      hover(0, -4),
      oval(50, 10, 25, 6.5, stroke('#d99a16', 6)),
      oval(50, 10, 25, 6.5, stroke('#ffe27a', 3.5)),
    ),
  ),
  exploding_head: face(
    1.4,
    group(
      shake(1, 3),
      path(
        'M10 34 L20 40 L30 30 L40 39 L50 29 L60 39 L70 30 L80 40 L90 34 C93 39 94 45 94 50 C94 74 74 94 50 94 C26 94 6 74 6 50 C6 45 7 39 10 34 Z',
        skin('yellow'),
      ),
      eyes.wide(4).map((part) => group({ move: [0, 12] }, part)),
      group({ move: [0, 8] }, mouths.round(8, 9)),
    ),
    group(
      { at: [50, 36], scale: { 0: 0.85, 0.5: 1.08, 1: 0.85 } },
      path('M38 36 C45 26 45 20 42 14 H58 C55 20 55 26 62 36 Z', '#ff9b3d'),
      cloud(50, 14, 2.5, '#f26a2e'),
      cloud(50, 13, 1.6, '#ffc04d'),
    ),
  ),
}
