/*
 * Builds the moving drawings of whole animals, each a length in seconds and a list of parts placed
 * by coordinates on a field of roughly 100 by 100. Parts are painted in order, so later ones cover
 * earlier ones, which is how a body hides the roots of its legs. The first argument of a group
 * holds its pivot and motion, and nested groups add their motions up, so a wing can flap while its
 * owner hovers. The drawings are built once, when the module loads, and drawings.mjs merges them
 * with the other sets under the same keys.
 */
import { circle, group, oval, path, stroke } from '../lottie.mjs'
import { bead } from './animalHeads.mjs'
import { both } from './faceParts.mjs'
import { bounce, drift, hover, repeated, sway } from './motions.mjs'
import { drop } from './shapes.mjs'

/**
 * The rest parameter keeps the parts in the order given, and that order is the stacking order, so
 * moving an argument changes what covers what. Parts may themselves be nested arrays, as the
 * results of both and chickFace are. Changing seconds alone speeds a drawing up or slows it down,
 * because keyframes are written as fractions from 0 to 1.
 */
const animal = (seconds, ...parts) => ({ seconds, parts })
/**
 * Squeezes a group towards the pivot and lets it out again, with the narrowest point halfway
 * through each beat. Both ends are [1, 1], so one beat runs into the next without a jump. The
 * pivot has to lie where the wing or fin is attached, or the root would slide away from the body.
 * With the butterfly's pivot at x 50 and a narrow width of 0.35, the wing spot at x 20 moves to 50
 * - 30 * 0.35 = 39.5 and back.
 */
const flap = (at, narrow, times) => ({
  at,
  scale: repeated(times, { 0: [1, 1], 0.5: narrow, 1: [1, 1] }),
})

/**
 * Body colour of all three chicks. Their wings, crests and the pale belly use literal shades
 * chosen to stand out against it, so a new yellow here means adjusting those by hand.
 */
const chickYellow = '#ffd53d'
/**
 * Belongs before the body in the part list: the legs start at y 84, just inside the lower edge of
 * both bodies that use it, so the body covers their upper ends and they seem to grow out of it.
 * baby_chick and hatched_chick hold the same object, so altering it in place would change both.
 * The bird has legs of its own, set closer together at x 46 and 58.
 */
const feet = path(
  'M40 84 V94 M34 95 L40 92 L46 95 M60 84 V94 M54 95 L60 92 L66 95',
  stroke('#f08a24', 3.5),
)
/**
 * Only the left eye and cheek are given, and both mirrors them about x 50, so the eye at 38
 * appears again at 62 and the cheek at 28 again at 72. The beak is already symmetrical about x 50
 * and stays outside the mirroring. Everything hangs on the height of the eyes: with y at 38 the
 * cheeks lie at 48 and the beak runs from 41 down to 53. The result is an array, which group takes
 * as one part.
 */
const chickFace = (y) => [
  both(bead(38, y, 5), oval(28, y + 10, 5.5, 3.5, '#ffb067')),
  path(`M42 ${y + 8} L50 ${y + 3} L58 ${y + 8} L50 ${y + 15} Z`, '#f08a24'),
]

/**
 * Outlined bodies, as in snake and dragon, stroke one path twice, wide and dark below, narrower
 * and light on top; snake's widths of 17 and 11 leave a rim of 3 on each side, and both copies of
 * the path must change together. In hatching_chick the shell comes after the chick, so the chick
 * sinks behind it by 12 units. The turtle is scaled to 0.92 about its lower right, which leaves
 * room on the left for the head to stretch out. Bubbles, splashes and the whale's spout stay
 * outside the body's group and do not follow its motion.
 */
export const animals = {
  bird: animal(
    1,
    group(
      bounce(7),
      path('M70 58 L98 46 L94 60 L98 72 Z', '#2f77c9'),
      path(
        'M46 84 V94 M40 95 L46 92 L52 95 M58 84 V94 M52 95 L58 92 L64 95',
        stroke('#f08a24', 3.5),
      ),
      path(
        'M30 12 C50 6 62 22 64 36 C78 42 86 58 76 72 C66 88 36 90 24 72 C14 56 10 22 30 12 Z',
        '#4b9df0',
      ),
      path('M22 52 C30 62 46 66 54 78 C44 88 28 84 22 70 C18 62 18 56 22 52 Z', '#dff0ff'),
      path('M17 30 L2 37 L18 43 Z', '#f6a723'),
      bead(32, 30, 5),
      group(sway(12, [50, 50]), path('M46 48 C62 42 80 52 86 70 C70 78 48 72 46 48 Z', '#2f77c9')),
    ),
  ),
  hatching_chick: animal(
    2,
    group(
      { move: { 0: [0, 12], 0.4: [0, 0], 0.75: [0, 0], 1: [0, 12] } },
      circle(50, 42, 28, chickYellow),
      path('M50 14 C48 6 54 4 56 8', stroke('#f0b41e', 3.5)),
      chickFace(38),
    ),
    group(
      sway(3, [50, 96]),
      path(
        'M12 58 L24 48 L34 60 L44 48 L56 60 L66 48 L77 60 L88 50 C90 78 74 96 50 96 C26 96 10 80 12 58 Z',
        '#f7f1e4',
      ),
      path('M30 74 C34 84 42 88 50 89', stroke('#e2d6bf', 4)),
    ),
  ),
  baby_chick: animal(
    1,
    group(
      bounce(9),
      feet,
      path(
        'M62 14 C80 14 88 30 80 46 C88 66 74 88 48 86 C24 86 8 68 6 44 C20 52 34 50 42 42 C40 26 48 14 62 14 Z',
        chickYellow,
      ),
      path('M83 28 L97 35 L83 41 Z', '#f08a24'),
      bead(70, 30, 5),
      group(sway(12, [56, 56]), path('M58 52 C54 74 34 76 22 62 C34 62 44 58 58 52 Z', '#f5b921')),
    ),
  ),
  hatched_chick: animal(
    0.9,
    group(
      bounce(6),
      feet,
      both(
        group(
          { at: [24, 56], turn: { 0: 0, 0.25: 28, 0.5: 0, 0.75: 28, 1: 0 } },
          path('M28 48 C14 48 4 58 2 70 C14 74 26 70 30 64 Z', '#f5b921'),
        ),
      ),
      oval(50, 50, 32, 37, chickYellow),
      path('M50 14 C48 5 54 3 57 7', stroke('#f0b41e', 3.5)),
      oval(50, 68, 18, 15, '#ffe689'),
      chickFace(38),
    ),
  ),
  butterfly: animal(
    1.2,
    group(
      hover(0, -6),
      both(
        group(
          flap([50, 50], [0.35, 1], 2),
          path('M49 48 C42 18 18 4 6 14 C-2 24 8 50 49 54 Z', '#3f8fe8'),
          path('M49 54 C24 50 8 62 14 78 C22 94 46 82 50 58 Z', '#2c6cc4'),
          circle(20, 26, 7, '#a8dcff'),
          circle(24, 72, 5.5, '#a8dcff'),
        ),
      ),
      path('M48 32 C46 20 42 16 36 14 M52 32 C54 20 58 16 64 14', stroke('#3b2a22', 2.5)),
      oval(50, 54, 4.5, 23, '#3b2a22'),
    ),
  ),
  bee: animal(
    1,
    group(
      hover(5, -8),
      group(
        flap([50, 40], [1, 0.5], 4),
        group({ at: [50, 40], turn: -16 }, oval(46, 20, 13, 20, '#bfe4fb')),
        group({ at: [56, 40], turn: 24 }, oval(60, 20, 12, 19, '#d9f0fd')),
      ),
      path('M90 62 L99 60 L91 68 Z', '#3b2a22'),
      oval(54, 60, 38, 25, '#ffc928'),
      path(
        'M48 36 C54 50 54 70 48 84 M64 37 C71 50 71 70 64 83 M79 44 C83 54 83 66 79 76',
        stroke('#3b2a22', 7.5),
      ),
      path('M24 42 C20 30 14 28 8 30 M32 38 C32 26 28 22 22 20', stroke('#3b2a22', 2.5)),
      bead(29, 55, 5),
      path('M20 66 Q26 73 34 70', stroke('#3b2a22', 3)),
    ),
  ),
  turtle: animal(
    2,
    group(
      { at: [100, 90], scale: 0.92, move: { 0: [1, 0], 0.5: [-2, -2], 1: [1, 0] } },
      group(
        { at: [30, 70], turn: { 0: 14, 0.5: -14, 1: 14 } },
        path('M30 66 V84', stroke('#6fbf4b', 13)),
      ),
      group(
        { at: [70, 70], turn: { 0: -14, 0.5: 14, 1: -14 } },
        path('M70 66 V84', stroke('#6fbf4b', 13)),
      ),
      path('M88 74 L98 80 L84 82 Z', '#6fbf4b'),
      group(
        { move: { 0: [0, 0], 0.5: [-4, -2], 1: [0, 0] } },
        path('M28 66 C20 66 18 60 14 58', stroke('#6fbf4b', 14)),
        circle(13, 52, 12, '#6fbf4b'),
        bead(9, 49, 3.5),
        path('M4 58 Q9 61 14 58', stroke('#3d7a2a', 2.5)),
      ),
      path('M20 74 C18 40 36 22 56 22 C78 22 92 44 90 74 Z', '#2f8a52'),
      path(
        'M55 34 L68 42 V56 L55 64 L42 56 V42 Z M42 56 L30 64 M68 56 L80 64 M55 22 V34 M68 42 L80 34 M42 42 L31 35',
        stroke('#8fd08a', 3.5),
      ),
      path('M18 74 H91', stroke('#b98a45', 7)),
    ),
  ),
  snake: animal(
    2,
    group(
      hover(4, 0),
      path(
        'M16 88 C4 80 20 70 38 74 C58 78 84 88 84 72 C84 56 34 66 32 46 C30 34 46 34 50 26',
        stroke('#3f9a3a', 17),
      ),
      path(
        'M16 88 C4 80 20 70 38 74 C58 78 84 88 84 72 C84 56 34 66 32 46 C30 34 46 34 50 26',
        stroke('#74cc55', 11),
      ),
      group(
        {
          at: [68, 22],
          scale: { 0: [0, 1], 0.2: [1, 1], 0.35: [0.2, 1], 0.5: [1, 1], 0.65: [0, 1], 1: [0, 1] },
        },
        path('M68 22 H82 L89 17 M82 22 L89 27', stroke('#e8344e', 2.8)),
      ),
      oval(55, 20, 19, 14, '#3f9a3a'),
      oval(55, 19.5, 16.5, 11.5, '#74cc55'),
      bead(59, 14, 4.5),
      path('M60 25 Q67 26 71 22', stroke('#2f6e25', 2.5)),
    ),
  ),
  dragon: animal(
    2,
    group(
      hover(0, -5),
      path(
        'M30 30 C52 20 78 30 74 48 C70 64 26 52 26 72 C26 90 64 88 86 78',
        stroke('#e8702a', 23),
      ),
      path(
        'M30 30 C52 20 78 30 74 48 C70 64 26 52 26 72 C26 90 64 88 86 78',
        stroke('#2f9a55', 17),
      ),
      path('M30 33 C52 24 74 33 70 46 C66 58 31 50 31 71 C31 84 62 83 84 75', stroke('#f5d67a', 4)),
      path('M82 72 L98 62 L94 76 L99 86 L84 84 Z', '#e8702a'),
      path('M58 60 L62 72 L70 66 M58 84 L60 95 L68 92', stroke('#2f9a55', 6)),
      path('M30 18 C36 4 44 4 50 2 C46 8 44 14 40 20 Z', '#f5c04a'),
      path('M38 14 C54 12 58 24 52 40 C46 46 40 44 38 38 Z', '#e8702a'),
      path(
        'M40 16 C46 28 44 42 34 46 C24 50 8 48 4 40 C2 34 8 30 14 30 C18 18 30 10 40 16 Z',
        '#38b061',
      ),
      bead(27, 25, 4.5),
      circle(9, 35, 1.8, '#1c5c33'),
      path('M6 42 C16 46 26 44 32 38', stroke('#1c5c33', 2.5)),
      group(sway(10, [10, 44]), path('M10 45 C6 52 8 58 2 62', stroke('#f5c04a', 2.8))),
    ),
  ),
  octopus: animal(
    1.6,
    group(
      hover(0, -5),
      both(
        group(sway(9, [34, 62]), path('M32 60 C30 78 20 84 8 76', stroke('#e0566e', 11))),
        group(sway(-7, [42, 66]), path('M42 64 C42 84 36 92 24 92', stroke('#ef6f84', 11))),
      ),
      path(
        'M50 6 C76 6 86 26 82 44 C80 56 76 62 76 70 H24 C24 62 20 56 18 44 C14 26 24 6 50 6 Z',
        '#f5849a',
      ),
      both(
        circle(37, 43, 8, '#ffffff'),
        circle(38, 44, 4.5, '#3b2a22'),
        oval(27, 55, 5.5, 3.5, '#ef5f7c'),
      ),
      path('M44 56 Q50 62 56 56', stroke('#9c2f47', 3)),
      circle(34, 20, 4.5, '#ffb8c5'),
      circle(45, 15, 3, '#ffb8c5'),
    ),
  ),
  dolphin: animal(
    1.8,
    group(
      {
        at: [50, 80],
        turn: { 0: -14, 0.5: 12, 1: -14 },
        move: { 0: [0, 4], 0.5: [0, -4], 1: [0, 4] },
      },
      path('M48 24 C50 10 62 6 70 8 C64 14 64 22 66 32 Z', '#2f77c9'),
      path('M80 64 C90 66 98 78 96 88 C88 80 82 82 72 88 C72 78 74 70 80 64 Z', '#2f77c9'),
      path(
        'M2 54 C4 46 12 46 18 44 C26 26 48 18 64 28 C82 40 88 58 84 74 C74 60 60 58 44 62 C30 66 20 64 14 60 C8 60 4 58 2 54 Z',
        '#4b9df0',
      ),
      path(
        'M4 55 C14 54 22 54 32 54 C50 50 64 52 78 64 C64 58 54 60 44 62 C30 66 20 64 14 60 C8 60 5 58 4 55 Z',
        '#dff0ff',
      ),
      path('M40 56 C38 68 44 76 54 78 C52 70 54 64 56 58 Z', '#2f77c9'),
      bead(25, 45, 3.8),
    ),
    both(group(drift(-8, -10, 0.1, 0.9), drop(26, 92, 0.6))),
  ),
  whale: animal(
    2,
    group(
      { at: [36, 38], scale: { 0: [1, 0.2], 0.4: [1, 1], 0.7: [1.1, 1], 1: [1, 0.2] } },
      path('M36 36 V18 M36 20 C34 8 22 8 20 18 M36 20 C38 8 50 8 52 18', stroke('#6cc4f5', 5)),
    ),
    group(
      hover(0, 4),
      path(
        'M74 56 C80 44 76 34 70 28 C80 26 86 32 87 38 C90 30 96 28 100 30 C100 44 94 60 86 68 Z',
        '#2f77c9',
      ),
      path(
        'M4 62 C4 46 18 36 38 36 C60 36 66 56 88 56 C86 80 66 94 42 94 C18 94 4 82 4 62 Z',
        '#4b9df0',
      ),
      path(
        'M6 70 C20 76 44 76 60 78 C70 78 74 76 80 74 C72 88 58 94 42 94 C22 94 9 84 6 70 Z',
        '#dff0ff',
      ),
      path('M22 78 V88 M34 79 V92 M46 80 V92', stroke('#a8cdf0', 2.5)),
      bead(22, 60, 4.5),
    ),
  ),
  fish: animal(
    1.4,
    group(
      hover(-5, 2),
      group(flap([70, 52], [0.6, 1], 2), path('M66 52 L96 28 C92 44 92 60 96 76 Z', '#2a86c9')),
      path('M36 30 C44 14 58 14 66 20 L62 36 Z M42 72 C48 84 56 86 62 84 L60 70 Z', '#2a86c9'),
      path('M4 52 C16 26 52 22 78 52 C52 82 16 78 4 52 Z', '#49b0ea'),
      path('M34 34 C42 44 42 60 34 70', stroke('#2a86c9', 3)),
      path('M50 42 Q55 46 50 50 M60 46 Q65 50 60 54 M50 56 Q55 60 50 64', stroke('#bfe6fa', 2.5)),
      bead(20, 46, 5),
    ),
    group(drift(-3, -22, 0, 0.8), circle(10, 34, 3.5, stroke('#8fd0f2', 2))),
    group(drift(3, -18, 0.3, 1), circle(18, 24, 2.5, stroke('#8fd0f2', 2))),
  ),
}
