import { box, circle, group, linear, oval, path, stroke } from '../lottie.mjs'
import { both } from './faceParts.mjs'
import { bounce, drift, hover, pulse, sway, twinkle } from './motions.mjs'
import { cloud, spark, star } from './shapes.mjs'

const thing = (seconds, ...parts) => ({ seconds, parts })
const around = (count, part, at = [50, 50]) =>
  Array.from({ length: count }, (_, n) => group({ at, turn: (360 / count) * n }, part))
const steam = (x, from) =>
  group(
    drift(0, -12, from, from + 0.6),
    path(`M${x} 30 C${x - 6} 22 ${x + 6} 18 ${x} 8`, stroke('#c9d1da', 4)),
  )

const arch = (r, color) =>
  path(
    `M${50 - r} 72 C${50 - r} ${72 - r * 1.33} ${50 + r} ${72 - r * 1.33} ${50 + r} 72`,
    stroke(color, 6.4),
  )
const pip = (x, y) => oval(x, y, 3.6, 5, '#ffffff')
const leaf = path(
  'M50 48 C40 40 26 32 30 20 C34 10 46 12 50 20 C54 12 66 10 70 20 C74 32 60 40 50 48 Z',
  '#3fae49',
)

export const nature = {
  rainbow: thing(
    2.4,
    group(
      pulse(1.04, [50, 76]),
      [44, 38, 32, 26, 20, 14].map((r, n) =>
        arch(r, ['#f0455a', '#ff9a3d', '#ffd53d', '#4fc25b', '#3f9bf0', '#9b5fd8'][n]),
      ),
    ),
    group(hover(4, 0), cloud(17, 76, 1.5, '#dfe8f2')),
    group(hover(-4, 0), cloud(83, 76, 1.5, '#dfe8f2')),
  ),
  snowflake: thing(
    5,
    group(
      { at: [50, 50], turn: { 0: 0, 0.5: 30, 1: 60 } },
      around(
        6,
        path(
          'M50 50 V8 M50 22 L39 12 M50 22 L61 12 M50 36 L42 29 M50 36 L58 29',
          stroke('#5ab8ee', 5.5),
        ),
      ),
    ),
  ),
  lightning: thing(
    1.2,
    group(
      {
        at: [50, 50],
        scale: { 0: 1, 0.1: 1.14, 0.2: 1, 0.3: 1.1, 0.45: 1, 1: 1 },
        fade: { 0: 1, 0.1: 0.6, 0.2: 1, 0.3: 0.7, 0.45: 1, 1: 1 },
      },
      path('M60 4 L20 56 H46 L36 96 L80 40 H53 Z', linear([50, 4], [50, 96], '#ffe25a', '#ffb21a')),
    ),
  ),
  rose: thing(
    2.4,
    group(
      sway(7, [50, 96]),
      path('M50 48 C52 66 48 80 50 96', stroke('#3c9a45', 5)),
      path('M50 78 C60 60 76 62 84 66 C78 80 62 84 50 80 Z', '#3fae49'),
      path('M50 88 C42 74 28 74 20 78 C26 90 40 92 50 90 Z', '#3fae49'),
      path('M24 20 C34 24 66 24 76 20 C82 44 70 58 50 58 C30 58 18 44 24 20 Z', '#d9263f'),
      path('M32 12 C42 4 58 4 68 12 C74 30 64 44 50 44 C36 44 26 30 32 12 Z', '#f0455a'),
      path('M40 18 C48 12 60 16 58 26 C56 34 44 32 46 25 C47 21 53 22 52 26', stroke('#b3152f', 3)),
      path('M24 20 C30 40 40 48 50 58 C36 58 18 46 24 20 Z', '#c01c37'),
    ),
  ),
  four_leaf: thing(
    2.4,
    group(
      sway(9, [50, 50]),
      path('M50 50 C54 68 62 82 74 92', stroke('#2f8a3a', 5)),
      group(
        { at: [50, 50], turn: 45 },
        around(4, leaf),
        around(4, path('M50 46 V24', stroke('#8fdc84', 2.5))),
      ),
    ),
  ),
}

export const food = {
  ramen: thing(
    2.4,
    steam(34, 0),
    steam(50, 0.2),
    steam(66, 0.4),
    group(sway(2, [60, 50]), path('M58 52 L88 8 M68 52 L96 14', stroke('#a8683a', 4.5))),
    oval(50, 52, 43, 13, '#c8352f'),
    oval(50, 52, 38, 9.5, '#f5c065'),
    path('M20 52 C28 46 34 58 42 51 C50 45 56 58 64 51 C70 47 76 54 80 52', stroke('#fff0c2', 4)),
    oval(36, 49, 9, 6, '#ffffff'),
    circle(36, 49, 3.5, '#ffad33'),
    oval(62, 49, 8, 5, '#f58bb5'),
    path('M7 54 C20 66 80 66 93 54 C92 76 80 86 68 90 H32 C20 86 8 76 7 54 Z', '#e8473f'),
    path('M14 70 C34 80 66 80 86 70', stroke('#ffd9a0', 3.5)),
    box(50, 92, 34, 7, 3, '#c8352f'),
  ),
  coffee: thing(
    2.4,
    steam(36, 0),
    steam(50, 0.2),
    steam(64, 0.4),
    path('M74 50 C94 46 96 74 72 76', stroke('#cfd6de', 7)),
    oval(48, 90, 42, 7, '#cfd6de'),
    path('M16 42 H80 C80 70 74 88 58 88 H38 C22 88 16 70 16 42 Z', '#f1f4f8'),
    oval(48, 42, 32, 9, '#dfe5ec'),
    oval(48, 42.5, 27, 6.5, '#7a4a2b'),
    oval(44, 41.5, 10, 2, '#a87448'),
  ),
  wine: thing(
    2,
    group(
      sway(8, [50, 92]),
      path('M50 60 V90', stroke('#c3ccd8', 5)),
      oval(50, 92, 20, 4.5, '#c3ccd8'),
      path('M28 8 H72 C78 40 72 62 50 62 C28 62 22 40 28 8 Z', '#e4ebf4'),
      group(
        sway(-7, [50, 36]),
        path(
          'M27 32 C36 28 44 36 54 32 C62 29 68 32 73 32 C74 48 66 58 50 58 C34 58 26 48 27 32 Z',
          '#a81f45',
        ),
      ),
      path('M36 14 C34 22 34 26 35 30', stroke('#ffffff', 3.5)),
    ),
  ),
}

export const activities = {
  soccer: thing(
    1.4,
    group(
      bounce(10),
      group(
        { at: [50, 54], turn: { 0: 0, 1: 72 } },
        circle(50, 54, 40, '#2c3440'),
        circle(50, 54, 37.5, '#f6f8fb'),
        path('M50 38 L65 49 L59.400 67 H40.600 L35 49 Z', '#2c3440'),
        around(
          5,
          [
            path('M50 38 V26', stroke('#2c3440', 3)),
            path('M38 18.500 C44 16 56 16 62 18.500 L50 27 Z', '#2c3440'),
          ],
          [50, 54],
        ),
      ),
    ),
  ),
  tennis: thing(
    1.2,
    group(
      bounce(12),
      group(
        { at: [50, 54], turn: { 0: 0, 0.5: 90, 1: 180 } },
        circle(50, 54, 39, '#cfe63a'),
        path('M24 26 C42 40 42 68 24 82 M76 26 C58 40 58 68 76 82', stroke('#ffffff', 5)),
      ),
    ),
  ),
  trophy: thing(
    2,
    group(
      pulse(1.05, [50, 92]),
      both(path('M28 20 H12 C10 40 20 50 34 50', stroke('#e59a1c', 6))),
      path(
        'M24 10 H76 C78 40 68 58 50 60 C32 58 22 40 24 10 Z',
        linear([24, 10], [76, 40], '#ffe27a', '#f5a623'),
      ),
      path('M50 58 V76', stroke('#e59a1c', 9)),
      box(50, 79, 30, 7, 3, '#f5b52e'),
      box(50, 88, 44, 12, 3, '#8a5a35'),
      star(50, 32, 1.25, '#fff6d6'),
    ),
    group(twinkle([78, 14], 0.1, 0.6), spark(78, 14, 1)),
    group(twinkle([20, 62], 0.45, 0.95), spark(20, 62, 0.8)),
  ),
  dice: thing(
    1.4,
    group(
      {
        at: [50, 52],
        turn: { 0: -8, 0.35: 10, 0.6: -4, 1: -8 },
        move: { 0: [0, 0], 0.3: [0, -10], 0.55: [0, 0], 1: [0, 0] },
      },
      path('M50 8 L88 26 L50 46 L12 26 Z', '#ff7a70'),
      path('M12 26 L50 46 V94 L14 74 Z', '#e8473f'),
      path('M88 26 L50 46 V94 L86 74 Z', '#c8322f'),
      path('M12 26 L50 46 L88 26 M50 46 V94', stroke('#ff9d94', 2)),
      oval(50, 26, 7.5, 4.5, '#ffffff'),
      pip(23, 44),
      pip(40, 76),
      pip(60, 58),
      pip(69, 63),
      pip(78, 48),
      pip(61, 78),
      pip(78, 68),
    ),
  ),
}
