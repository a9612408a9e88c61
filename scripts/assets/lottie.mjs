/**
 * A small language for moving drawings, written as Lottie JSON. Drawings are 100 by 100; parts are
 * listed from back to front; times run from 0 to 1 over the drawing's length.
 */

const FRAMES_PER_SECOND = 30

/** What a part is painted with: a colour, or one of these. */
export const stroke = (color, width) => ({ stroke: color, width })
export const radial = (center, radius, ...colors) => ({
  gradient: 2,
  from: center,
  to: [center[0] + radius, center[1]],
  colors,
})
export const linear = (from, to, ...colors) => ({ gradient: 1, from, to, colors })

export const circle = (x, y, r, paint) => oval(x, y, r, r, paint)
export const oval = (x, y, rx, ry, paint) => ({
  shapes: [{ ty: 'el', p: fixed([x, y]), s: fixed([rx * 2, ry * 2]) }],
  paint,
})
/** @param x and y are the middle. */
export const box = (x, y, width, height, radius, paint) => ({
  shapes: [{ ty: 'rc', p: fixed([x, y]), s: fixed([width, height]), r: fixed(radius) }],
  paint,
})
/** @param d as in SVG, with the commands M, L, H, V, C, S, Q and Z. */
export const path = (d, paint) => ({ shapes: curves(d).map(shapeOf), paint })

/**
 * Parts that are placed or move together. Each of `move`, `turn` (degrees), `scale` (1 is the whole

 */
export const group = (motion, ...parts) => ({ motion, parts: parts.flat(9) })

export function lottie({ seconds = 2, parts }) {
  const frames = Math.round(seconds * FRAMES_PER_SECOND)
  const shapes = encodeAll(parts.flat(9), frames)
  const layer = { ty: 4, ip: 0, op: frames, st: 0, ks: {}, shapes }
  return { v: '5.7.4', fr: FRAMES_PER_SECOND, ip: 0, op: frames, w: 100, h: 100, layers: [layer] }
}

/** The format lists the front first. */
const encodeAll = (parts, frames) =>
  parts
    .filter(Boolean)
    .map((part) => encode(part, frames))
    .reverse()

function encode({ shapes, paint, motion, parts }, frames) {
  if (shapes) return { ty: 'gr', it: [...shapes, encodePaint(paint)] }
  return { ty: 'gr', it: [...encodeAll(parts, frames), encodeMotion(motion, frames)] }
}

function encodePaint(paint) {
  if (typeof paint === 'string') return { ty: 'fl', c: fixed(rgb(paint)), o: fixed(100), r: 1 }
  if (paint.stroke) {
    const { stroke: color, width } = paint
    return { ty: 'st', c: fixed(rgb(color)), o: fixed(100), w: fixed(width), lc: 2, lj: 2 }
  }
  const { gradient, from, to, colors } = paint
  const stops = colors.flatMap((color, index) => [
    round(index / (colors.length - 1)),
    ...rgb(color).slice(0, 3),
  ])
  const g = { p: colors.length, k: fixed(stops) }
  return { ty: 'gf', o: fixed(100), r: 1, t: gradient, s: fixed(from), e: fixed(to), g }
}

function encodeMotion({ at = [0, 0], move = [0, 0], turn, scale, fade = 1 }, frames) {
  const places = mapValues(move, ([x, y]) => [at[0] + x, at[1] + y])
  const opacity = mapValues(fade, (value) => value * 100)
  const encoded = {
    ty: 'tr',
    a: fixed(at),
    p: animated(places, frames),
    o: animated(opacity, frames),
  }
  if (turn !== undefined) encoded.r = animated(turn, frames)
  if (scale !== undefined) encoded.s = animated(mapValues(scale, percent), frames)
  return encoded
}

/** The player needs the depth as well. */
const percent = (scale) => {
  const [x, y] = Array.isArray(scale) ? scale : [scale, scale]
  return [x * 100, y * 100, 100]
}

/** Values by time, such as `{ 0: 5, 0.5: 8, 1: 5 }`. */
const isMoving = (value) => typeof value === 'object' && !Array.isArray(value)
const mapValues = (value, change) =>
  isMoving(value)
    ? Object.fromEntries(Object.entries(value).map(([time, each]) => [time, change(each)]))
    : change(value)

function animated(value, frames) {
  if (!isMoving(value)) return fixed(value)
  const k = Object.entries(value).map(([time, each]) => ({
    t: Math.round(time * frames),
    s: [each].flat().map(round),
    i: { x: [0.6], y: [1] },
    o: { x: [0.4], y: [0] },
  }))
  return { a: 1, k: k.sort((a, b) => a.t - b.t) }
}

const fixed = (value) => ({ a: 0, k: Array.isArray(value) ? value.map(round) : round(value) })
const round = (value) => Math.round(value * 100) / 100

function rgb(hex) {
  const parts =
    hex.length === 4 ? [...hex.slice(1)].map((digit) => digit + digit) : hex.match(/\w\w/g)
  return [...parts.map((part) => round(Number.parseInt(part, 16) / 255)), 1]
}

function shapeOf({ points, closed }) {
  const relative = (point, to) => [round(to[0] - point[0]), round(to[1] - point[1])]
  return {
    ty: 'sh',
    ks: fixedShape({
      c: closed,
      v: points.map(({ at }) => at.map(round)),
      i: points.map(({ at, before = at }) => relative(at, before)),
      o: points.map(({ at, after = at }) => relative(at, after)),
    }),
  }
}
const fixedShape = (k) => ({ a: 0, k })

/** Reads the curves of an SVG path. */
function curves(d) {
  const found = []
  let points = []
  let at = [0, 0]
  const go = (to, before = to) => {
    at = to
    points.push({ at, before })
  }
  for (const [, letter, rest] of d.matchAll(/([a-z])([^a-z]*)/gi)) {
    const numbers = (rest.match(/-?(?:\d*\.)?\d+/g) ?? []).map(Number)
    const command = letter.toUpperCase()
    const size = { M: 2, L: 2, H: 1, V: 1, C: 6, S: 4, Q: 4, Z: 0 }[command]
    if (size === undefined) throw new Error(`No such path command: ${letter}`)
    if (command === 'Z') found.at(-1).closed = true
    for (let index = 0; index + size <= numbers.length && size > 0; index += size) {
      const [x, y] = letter === command ? [0, 0] : at
      const given = numbers.slice(index, index + size)
      const pairs = []
      for (let n = 0; n < size; n += 2) pairs.push([given[n] + x, given[n + 1] + y])
      if (command === 'M' && index === 0) {
        points = []
        found.push({ points, closed: false })
        go(pairs[0])
      } else if (command === 'M' || command === 'L') go(pairs[0])
      else if (command === 'H') go([given[0] + x, at[1]])
      else if (command === 'V') go([at[0], given[0] + y])
      else curve(command, pairs)
    }
  }
  return found.map(joinEnds)

  function curve(command, pairs) {
    const last = points.at(-1)
    if (command === 'C') last.after = pairs[0]
    // The control point of the last curve, mirrored.
    if (command === 'S') last.after = [0, 1].map((n) => 2 * at[n] - last.before[n])
    if (command === 'Q') {
      const [control, end] = pairs
      const towards = (from) => [0, 1].map((n) => from[n] + ((control[n] - from[n]) * 2) / 3)
      last.after = towards(at)
      go(end, towards(end))
    } else go(pairs.at(-1), pairs.at(-2))
  }
}

/** A closed curve that comes back to its first point has that point once. */
function joinEnds({ points, closed }) {
  const [first] = points
  const last = points.at(-1)
  const isDouble =
    closed && points.length > 1 && first.at.every((n, i) => Math.abs(n - last.at[i]) < 0.01)
  if (!isDouble) return { points, closed }
  return { points: [{ ...first, before: last.before }, ...points.slice(1, -1)], closed }
}
