import { group, path } from '../lottie.mjs'

const place = (x, y, size, ...parts) => group({ move: [x, y], scale: size }, ...parts)

/** Each stands around its middle; `size` 1 is about 20 wide. */
export const heart = (x, y, size, color = '#f0364d') =>
  place(
    x,
    y,
    size,
    path('M0 9 C-7 4 -10 0 -10 -4 C-10 -10 -3 -11 0 -5 C3 -11 10 -10 10 -4 C10 0 7 4 0 9 Z', color),
  )

export const star = (x, y, size, color = '#ffc21f') =>
  place(
    x,
    y,
    size,
    path(
      'M0 -10 L3 -3.500 L10 -3 L4.700 1.700 L6.300 8.700 L0 5 L-6.300 8.700 L-4.700 1.700 L-10 -3 L-3 -3.500 Z',
      color,
    ),
  )

/** Four points, as light on metal. */
export const spark = (x, y, size, color = '#ffc93c') =>
  place(
    x,
    y,
    size,
    path(
      'M0 -10 C1.500 -3 3 -1.500 10 0 C3 1.500 1.500 3 0 10 C-1.500 3 -3 1.500 -10 0 C-3 -1.500 -1.500 -3 0 -10 Z',
      color,
    ),
  )

export const drop = (x, y, size, color = '#4db5f5') =>
  place(x, y, size, path('M0 -11 C4 -5 7 -1 7 3 C7 12 -7 12 -7 3 C-7 -1 -4 -5 0 -11 Z', color))

export const cloud = (x, y, size, color = '#e3e8ee') =>
  place(x, y, size, path('M-9 6 C-15 5 -14 -3 -8 -3 C-7 -10 4 -11 6 -4 C14 -5 15 6 8 6 Z', color))
