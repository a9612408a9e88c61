import { box, circle, group, linear, oval, path, radial, stroke } from '../lottie.mjs'
import { both } from './faceParts.mjs'
import { blink, drift, hover, pulse, shake, sway, twinkle } from './motions.mjs'
import { spark } from './shapes.mjs'

const symbol = (seconds, ...parts) => ({ seconds, parts })
const dark = '#3b2a22'

const outline = 'M50 90 C22 70 8 52 8 34 C8 10 38 4 50 26 C62 4 92 10 92 34 C92 52 78 70 50 90 Z'
const bigHeart = (light, deep) => [
  path(outline, radial([36, 26], 72, light, deep)),
  group({ at: [28, 28], turn: -38, fade: 0.55 }, oval(28, 28, 9, 5, '#ffffff')),
]
const beat = { at: [50, 54], scale: { 0: 1, 0.15: 1.12, 0.3: 1, 0.45: 1.12, 0.6: 1, 1: 1 } }
const beating = (light, deep) =>
  symbol(1.4, group({ at: [50, 54], scale: 0.9 }, group(beat, bigHeart(light, deep))))

const confetti = ['#f0455a', '#3f9bf0', '#ffd53d', '#4fc25b', '#9b5fd8', '#ff9a3d']
/** Bits that fly out of a point, between two directions (degrees, clockwise from the right). */
const flying = (x, y, from, to, count = 8) =>
  Array.from({ length: count }, (_, n) => {
    const direction = ((from + ((to - from) * n) / (count - 1)) * Math.PI) / 180
    const distance = n % 2 ? 46 : 30
    const delay = (n % 3) * 0.08
    const way = [Math.cos(direction) * distance, Math.sin(direction) * distance]
    return group(
      drift(...way, delay, 0.8 + delay),
      group(
        { at: [x, y], turn: n * 40 },
        box(x, y, 8, n % 2 ? 8 : 4.5, n % 2 ? 4 : 1, confetti[n % 6]),
      ),
    )
  })

const flame = (scale, d, paint) =>
  group(
    {
      at: [50, 92],
      scale: { 0: [1, 1], 0.25: [0.95, scale], 0.5: [1.03, 0.98], 0.75: [0.97, scale], 1: [1, 1] },
    },
    path(d, paint),
  )

/** Half of a ball that opens at its lower end. */
const half = group(
  { at: [50, 12], turn: { 0: 0, 0.35: 24, 0.75: 24, 1: 0 } },
  path(
    'M50.500 11 C28 11 16 26 16 44 C16 64 30 78 50.500 78 Z',
    linear([16, 20], [50, 70], '#ff6b78', '#d9263f'),
  ),
  path('M50 11 C36 22 30 34 30 45 C30 58 38 70 50 78', stroke('#ffd53d', 4.5)),
)

export const symbols = {
  heart: beating('#ff6b78', '#e01f3d'),
  orange_heart: beating('#ffb45c', '#f5761a'),
  yellow_heart: beating('#ffe772', '#f7b51c'),
  green_heart: beating('#7fdc84', '#2c9c4b'),
  blue_heart: beating('#74bdfb', '#2468cf'),
  purple_heart: beating('#c795f2', '#7b3fc0'),
  broken_heart: symbol(
    2,
    group(
      { at: [50, 92], scale: 0.86 },
      group(
        { at: [50, 92], turn: { 0: 0, 0.35: -10, 0.7: -10, 1: 0 } },
        path('M50 90 C22 70 8 52 8 34 C8 12 34 6 47 22 L40 36 L54 48 L43 62 L50 90 Z', '#e8304b'),
      ),
      group(
        { at: [50, 92], turn: { 0: 0, 0.35: 10, 0.7: 10, 1: 0 } },
        path(
          'M50 90 C78 70 92 52 92 34 C92 12 64 4 51 23 L44 36 L58 48 L47 62 L50 90 Z',
          '#e8304b',
        ),
      ),
    ),
  ),
  sparkling_heart: symbol(
    1.6,
    group({ at: [50, 54], scale: 0.84 }, group(beat, bigHeart('#ff9dc0', '#f0417f'))),
    group(twinkle([84, 18], 0, 0.5), spark(84, 18, 1.3)),
    group(twinkle([14, 74], 0.3, 0.8), spark(14, 74, 1.1)),
    group(twinkle([80, 78], 0.5, 1), spark(80, 78, 0.9)),
  ),
  heartbeat: symbol(
    1,
    group({ at: [50, 54], scale: { 0: 0.66, 0.5: 0.78, 1: 0.66 } }, bigHeart('#ff8fb5', '#ee3f79')),
    both(
      group(
        { fade: { 0: 0.2, 0.4: 1, 1: 0.2 } },
        path('M18 20 C6 30 4 46 10 60', stroke('#ee3f79', 5)),
      ),
    ),
  ),
  fire: symbol(
    0.9,
    flame(
      1.07,
      'M50 94 C24 94 12 76 16 56 C18 46 26 42 26 30 C36 34 38 42 38 46 C46 36 48 20 42 6 C64 14 76 34 74 46 C78 44 78 40 78 36 C90 52 88 94 50 94 Z',
      linear([50, 6], [50, 94], '#f0452e', '#ff9a2e'),
    ),
    flame(
      1.12,
      'M50 94 C34 94 28 82 32 70 C36 62 42 60 46 46 C60 56 70 66 68 78 C67 88 60 94 50 94 Z',
      '#ffd53d',
    ),
  ),
  hundred: symbol(
    1.2,
    group(
      { at: [50, 60], turn: -10, scale: 0.96 },
      group(
        pulse(1.1, [50, 50]),
        path('M12 28 L24 18 V62', stroke('#e01f3d', 9)),
        oval(46, 40, 11, 21, stroke('#e01f3d', 9)),
        oval(78, 40, 11, 21, stroke('#e01f3d', 9)),
        path('M14 80 C40 72 64 70 90 72 M30 92 C48 86 62 84 78 85', stroke('#e01f3d', 6)),
      ),
    ),
  ),
  sparkles: symbol(
    1.8,
    group(pulse(1.15, [42, 52]), spark(42, 54, 3.6, '#ffc21f')),
    group(twinkle([80, 24], 0, 0.6), spark(80, 24, 1.8, '#ffd75a')),
    group(twinkle([82, 80], 0.35, 1), spark(82, 80, 1.5, '#ffd75a')),
  ),
  party: symbol(
    1.4,
    flying(52, 46, -115, 15),
    group(
      sway(4, [12, 92]),
      path('M8 94 L34 34 C46 38 62 54 66 66 Z', linear([10, 60], [60, 80], '#ffd53d', '#f5a623')),
      path('M22 62 L40 80 M29 46 L54 71', stroke('#f0455a', 5)),
      group({ at: [50, 50], turn: 45 }, oval(50, 50, 23, 8, '#b8741a')),
    ),
  ),
  tada: symbol(2, flying(50, 44, 20, 160), path('M50 0 V12', stroke('#8a97a6', 3)), both(half)),
  rocket: symbol(
    1,
    group(
      { at: [50, 50], turn: 40 },
      group(
        shake(1, 3),
        group(
          {
            at: [50, 74],
            scale: { 0: [1, 0.7], 0.25: [1, 1.2], 0.5: [1, 0.8], 0.75: [1, 1.25], 1: [1, 0.7] },
          },
          path('M38 74 H62 C62 86 54 92 50 102 C46 92 38 86 38 74 Z', '#ff9a2e'),
          path('M44 74 H56 C56 82 52 84 50 90 C48 84 44 82 44 74 Z', '#ffe25a'),
        ),
        both(path('M34 48 C22 56 20 68 22 80 L38 70 Z', '#e8304b')),
        path('M50 -4 C70 14 70 50 62 74 H38 C30 50 30 14 50 -4 Z', '#eef2f7'),
        path('M50 -4 C58 3 63 12 65 22 H35 C37 12 42 3 50 -4 Z', '#e8304b'),
        circle(50, 38, 9, '#6b7787'),
        circle(50, 38, 6.5, '#74bdfb'),
      ),
    ),
  ),
  ghost: symbol(
    2,
    group(
      hover(0, -7),
      path(
        'M50 8 C76 8 86 28 86 52 V92 C78 98 74 86 66 88 C58 90 58 98 50 98 C42 98 42 90 34 88 C26 86 22 98 14 92 V52 C14 28 24 8 50 8 Z',
        linear([50, 8], [50, 98], '#f7f8fd', '#cfd6ec'),
      ),
      both(oval(37, 40, 5.5, 8, dark)),
      oval(50, 62, 9, 11, dark),
      path('M45 66 H55 V74 C55 80 45 80 45 74 Z', '#f4637c'),
      both(group(sway(12, [14, 58]), path('M16 60 C8 58 4 50 3 44', stroke('#dfe4f3', 9)))),
    ),
  ),
  skull: symbol(
    1.4,
    group(
      hover(0, 3),
      box(50, 82, 42, 18, 7, '#cfd5de'),
      path('M42 78 V92 M50 78 V92 M58 78 V92', stroke('#8a97a6', 2.5)),
    ),
    path(
      'M50 6 C78 6 92 26 90 48 C89 60 82 66 76 68 C74 78 70 80 64 80 H36 C30 80 26 78 24 68 C18 66 11 60 10 48 C8 26 22 6 50 6 Z',
      '#eef1f5',
    ),
    both(oval(33, 46, 11, 12, '#39414d')),
    path('M50 58 L56 68 H44 Z', '#39414d'),
  ),
  poop: symbol(
    1.2,
    group(
      { at: [50, 94], scale: { 0: [1, 1], 0.25: [1.05, 0.94], 0.5: [0.97, 1.04], 1: [1, 1] } },
      path(
        'M46 4 C60 8 66 18 62 28 C74 30 78 42 72 50 C84 52 88 64 82 70 C94 74 94 94 78 94 H22 C6 94 6 74 18 70 C12 62 16 52 28 50 C22 40 28 32 38 30 C48 26 52 16 46 4 Z',
        linear([50, 4], [50, 94], '#a8683a', '#7a4524'),
      ),
      group(blink([50, 54]), both(oval(38, 54, 8, 9.5, '#ffffff'), circle(39, 55, 4.5, dark))),
      path('M32 72 H68 C66 86 34 86 32 72 Z', '#ffffff'),
    ),
  ),
}
