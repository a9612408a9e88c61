import { circle, group, linear, oval, path, stroke } from '../lottie.mjs'
import { both } from './faceParts.mjs'
import { blink, bounce, nod, pulse, sway } from './motions.mjs'

const dark = '#3b2a22'
const animal = (seconds, ...parts) => ({ seconds, parts })

export const bead = (x, y, r = 5) => [
  circle(x, y, r, dark),
  circle(x - r * 0.3, y - r * 0.35, r * 0.33, '#ffffff'),
]
const eyes = (x = 34, y = 46, r = 5.5, time = 0.5) =>
  group(blink([50, y], time), both(bead(x, y, r)))
const snoutMouth = (y) =>
  path(
    `M50 ${y - 5} V${y} M38 ${y - 1} C40 ${y + 6} 49 ${y + 6} 50 ${y} C51 ${y + 6} 60 ${y + 6} 62 ${y - 1}`,
    stroke(dark, 3),
  )
const twitch = (at, degrees = 8) => ({
  at,
  turn: { 0: 0, 0.2: degrees, 0.35: 0, 0.5: degrees, 0.65: 0, 1: 0 },
})

const monkeyHead = [
  both(circle(12, 52, 12, '#8a5a35'), circle(12, 52, 7.5, '#f2c79a')),
  circle(50, 48, 37, '#8a5a35'),
  both(circle(37, 45, 15, '#f6d3aa')),
  oval(50, 65, 27, 20, '#f6d3aa'),
]

export const animalHeads = {
  dog: animal(
    1.2,
    group(
      sway(5, [50, 90]),
      oval(50, 52, 35, 36, '#f3c68f'),
      path('M50 16 C60 16 66 30 64 44 C60 52 52 50 50 44 C48 38 44 24 50 16 Z', '#fdebd3'),
      both(
        group(
          sway(6, [26, 24]),
          path('M30 18 C12 14 4 34 8 54 C10 66 22 66 25 54 C27 42 32 34 36 26 Z', '#9c5f34'),
        ),
      ),
      oval(50, 68, 22, 17, '#fdf3e6'),
      group(
        {
          at: [50, 74],
          scale: { 0: [1, 0.8], 0.25: [1, 1.15], 0.5: [1, 0.8], 0.75: [1, 1.15], 1: [1, 0.8] },
        },
        path('M43 74 H57 V84 C57 94 43 94 43 84 Z', '#f4637c'),
      ),
      snoutMouth(72),
      oval(50, 61, 8, 5.5, dark),
      eyes(),
    ),
  ),
  cat: animal(
    2,
    group(
      sway(4, [50, 90]),
      both(
        group(
          twitch([28, 30], -7),
          path('M13 52 L14 12 C14 8 18 8 21 10 L46 26 Z', '#f6a93b'),
          path('M20 38 L21 19 L36 28 Z', '#ffc9b8'),
        ),
      ),
      oval(50, 56, 39, 34, '#ffbf52'),
      path('M50 22 V35 M39 24 L41 34 M61 24 L59 34', stroke('#e58e22', 4)),
      oval(50, 72, 17, 12, '#fff1da'),
      eyes(33, 52, 6.5),
      path('M45 62 H55 L50 68 Z', '#ef6f7b'),
      snoutMouth(73),
      both(path('M18 62 L2 58 M18 69 L3 73', stroke('#b8792b', 2))),
    ),
  ),
  pig: animal(
    1.6,
    group(
      nod,
      both(
        group(
          twitch([26, 24], -9),
          path('M16 40 C8 22 10 10 16 10 C26 10 36 18 42 26 Z', '#f38aa0'),
        ),
      ),
      circle(50, 54, 38, '#ffb3c2'),
      eyes(32, 46, 5),
      group(
        pulse(1.1, [50, 62], 2),
        oval(50, 62, 18, 13, '#f38aa0'),
        both(oval(43, 62, 3.5, 5, '#a8445c')),
      ),
      path('M40 80 Q50 87 60 80', stroke('#a8445c', 3.5)),
    ),
  ),
  monkey: animal(
    1.6,
    group(
      sway(6, [50, 90]),
      monkeyHead,
      eyes(38, 44, 5),
      both(oval(46, 57, 2, 2.6, dark)),
      path('M33 67 Q50 84 67 67', stroke(dark, 4)),
    ),
  ),
  monkey_face: animal(
    2.4,
    monkeyHead,
    both(oval(46, 58, 2, 2.6, dark)),
    path('M40 71 Q50 78 60 71', stroke(dark, 4)),
    eyes(38, 44, 5),
    both(
      group(
        { at: [10, 96], turn: { 0: 0, 0.55: 0, 0.65: -9, 0.85: -9, 0.95: 0, 1: 0 } },
        path('M12 96 L22 60', stroke('#734926', 15)),
        path('M24 56 L40 38 M30 58 L46 44 M34 62 L47 51', stroke('#734926', 11)),
        circle(29, 55, 11, '#734926'),
        path('M27 53 L40 38 M33 57 L46 44', stroke('#8a5a35', 8)),
        circle(28, 55, 8, '#8a5a35'),
      ),
    ),
  ),
  rabbit: animal(
    1.8,
    group(
      nod,
      both(
        group(sway(5, [36, 34]), oval(33, 22, 10, 23, '#e4e6ee'), oval(33, 23, 5, 17, '#ffb0c0')),
      ),
      oval(50, 64, 33, 30, '#f3f4f9'),
      both(circle(27, 73, 7, '#ffd3dc')),
      eyes(36, 58, 5),
      path('M45 67 H55 L50 73 Z', '#ef6f7b'),
      path('M45 80 H55 V89 H45 Z M50 80 V89', stroke('#c5c9d6', 1.5)),
      path('M45.500 80 H54.500 V88.500 H45.500 Z', '#ffffff'),
      snoutMouth(78),
    ),
  ),
  tiger: animal(
    1.4,
    group(
      sway(5, [50, 90]),
      both(circle(19, 24, 13, '#f08a24'), circle(19, 24, 7, '#ffd9b0')),
      circle(50, 54, 39, '#ffa23a'),
      both(
        oval(37, 73, 17, 12, '#fff6ea'),
        oval(32, 41, 9, 7, '#fff6ea'),
        path('M11 50 L25 54 M11 63 L23 64 M14 75 L25 73', stroke(dark, 5)),
      ),
      path('M50 17 V33 M39 19 L42 30 M61 19 L58 30', stroke(dark, 5)),
      eyes(34, 48, 5.5),
      path('M42 61 H58 L50 69 Z', '#e8566c'),
      snoutMouth(75),
    ),
  ),
  frog: animal(
    1.8,
    group(
      bounce(5),
      both(circle(27, 27, 17, '#57b23f'), circle(27, 26, 11.5, '#ffffff')),
      oval(50, 60, 43, 32, '#69c64f'),
      oval(50, 76, 30, 14, '#b6e59a'),
      group(blink([50, 26], 0.4), both(circle(28, 26, 6.5, dark), circle(26, 23, 2, '#ffffff'))),
      path('M17 59 Q50 86 83 59', stroke('#2f6e25', 4.5)),
      both(oval(44, 50, 1.8, 1.8, '#2f6e25'), oval(17, 66, 6, 4, '#f59a8b')),
    ),
  ),
  unicorn: animal(
    2,
    group(
      sway(5, [56, 94]),
      path('M62 22 C90 20 100 50 92 96 H66 Z', '#c77bea'),
      path('M64 28 C82 30 88 56 82 96 H62 Z', '#6cb8f2'),
      path('M40 20 L22 -2 L30 28 Z', '#ffcf4a'),
      path('M25 5 L30 10 M29 12 L36 17', stroke('#e59a1c', 2.5)),
      path('M60 10 L66 26 L52 24 Z', '#e6e9f2'),
      path(
        'M46 22 C60 16 76 30 74 56 C73 72 78 84 80 96 H44 C46 84 50 78 46 72 C38 76 32 84 22 84 C10 84 8 72 14 66 C24 56 26 30 46 22 Z',
        linear([20, 40], [80, 80], '#ffffff', '#d5daea'),
      ),
      path('M50 14 C66 16 68 30 62 44 C58 36 50 34 44 24 Z', '#f58bb5'),
      path('M13 70 C18 68 22 72 20 78', stroke('#d8a9b8', 2.5)),
      group(blink([42, 46], 0.4), bead(42, 46, 4.5)),
      oval(44, 60, 6, 4, '#ffc9d6'),
    ),
  ),
}
