/*
 * Makes the content of image, GIF and video messages for a demo world. The bytes are drawn or read
 * once, when the module loads, and shared from then on. Each function saves them in the uploads of
 * the world it is given and returns a message type with content that points to the saved path.
 */
import { readFileSync } from 'node:fs'
import { type MessageContent, MessageType } from '../world/Message'
import type { World } from '../world/World'
import { drawLandscape } from './drawLandscape'
import { encodeGif } from './encodeGif'

/**
 * `as const` keeps each colour a tuple of three; as a plain `number[]` it would not fit `Colour`.
 */
const evening = { sky: [62, 84, 134], horizon: [250, 176, 120], hills: [36, 44, 66] } as const
const dusk = { sky: [112, 76, 132], horizon: [255, 148, 110], hills: [44, 32, 58] } as const
const noon = { sky: [96, 160, 206], horizon: [226, 240, 232], hills: [44, 92, 76] } as const

const usual = { width: 640, height: 480 }
const upright = { width: 480, height: 640 }
const wide = { width: 960, height: 320 }

/** Drawn once, however many worlds a test run makes. */
const photos = [
  { size: usual, bytes: drawLandscape({ ...evening, shift: 1 }, usual) },
  { size: usual, bytes: drawLandscape({ ...dusk, shift: 2.4 }, usual) },
  { size: usual, bytes: drawLandscape({ ...noon, shift: 4 }, usual) },
  { size: upright, bytes: drawLandscape({ ...dusk, shift: 5.5 }, upright) },
  { size: wide, bytes: drawLandscape({ ...noon, shift: 0.3 }, wide) },
]

export function photoMessage(world: World, { photo, text }: { photo: number; text?: string }) {
  // `photo` must be 0 to 4; another index throws here.
  const { size, bytes } = photos[photo]!
  const { path } = world.uploads.save({ folder: 'images', fileName: `photo${photo}.png`, bytes })
  // `...size` gives the width and height in pixels, and the `size` after it is the number of
  // bytes.
  const media = { url: path, ...size, size: bytes.length, mime_type: 'image/png' }
  // Without a text, or with an empty one, the content gets no `text` key at all.
  const content: MessageContent = { media, ...(text && { text }) }
  return { type: MessageType.image, content }
}

const gifSize = { width: 160, height: 120 }
const dancingHills = encodeGif(gifSize, { frames: 16, delayMs: 80 }, (x, y, moment) => {
  // Over the 16 frames the wave moves by one full turn, so the last frame leads into the first
  // without a jump. The ridge stays between 0.42 and 0.78.
  const ridge = 0.6 + 0.18 * Math.sin(x * 9 + moment * 2 * Math.PI)
  return y > ridge ? 40 : 100 - Math.round(y * 30)
})

export function gifMessage(world: World) {
  const bytes = dancingHills
  const { path } = world.uploads.save({ folder: 'images', fileName: 'hills.gif', bytes })
  const media = { url: path, ...gifSize, size: bytes.length, mime_type: 'image/gif' }
  return { type: MessageType.image, content: { media } }
}

/**
 * Read on import, so an absent file stops the module from loading, before a world is made.
 */
const sunset = readFileSync(new URL('./media/sunset.mp4', import.meta.url))
const sunsetCover = readFileSync(new URL('./media/sunset.jpg', import.meta.url))

export function videoMessage({ uploads }: World) {
  const save = (folder: string, fileName: string, bytes: Buffer) =>
    uploads.save({ folder, fileName, bytes }).path
  // Width, height and duration are written by hand and must follow the file when it is replaced;
  // `size` follows by itself.
  const media = {
    url: save('videos', 'sunset.mp4', sunset),
    thumbnail: save('images', 'sunset.jpg', sunsetCover),
    width: 480,
    height: 270,
    duration: 6000,
    size: sunset.length,
    mime_type: 'video/mp4',
  }
  return { type: MessageType.video, content: { media } }
}
