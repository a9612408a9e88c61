/** How the server numbers the kinds of messages. Any other number stands for a text. */
export const WireType = {
  text: 1,
  /** A GIF too: its MIME type tells. */
  image: 2,
  video: 3,
  voice: 4,
  file: 5,
  location: 6,
  sticker: 8,
  contact: 10,
  call: 11,
  redPacket: 12,
  transfer: 13,
  system: 99,
} as const
