const RATE = 16_000
const LOUDEST = 0.5
/** Seconds in which a note rises: without them it clicks. */
const RISE = 0.004

/**
 * What an instrument sounds like: its overtones, each with its pitch (1 is the note itself), its
 * loudness, and how fast it fades.
 */
const instruments = {
  bell: [
    [1, 1, 5],
    [2.76, 0.35, 8],
    [5.4, 0.12, 14],
  ],
  glass: [
    [1, 1, 7],
    [2.32, 0.5, 10],
    [4.25, 0.3, 16],
  ],
  soft: [
    [1, 1, 7],
    [2, 0.15, 10],
  ],
  string: [
    [1, 1, 4],
    [2, 0.45, 6],
    [3, 0.25, 9],
    [4, 0.1, 12],
  ],
  wood: [
    [1, 1, 20],
    [3.9, 0.25, 40],
  ],
  beep: [
    [1, 1, 0],
    [3, 0.12, 0],
  ],
}

/**
 * Writes notes as a WAV file. A note is `[start, pitch, length, last pitch]`: seconds and hertz, the
 * last pitch only when it glides.
 */
export function wavFile({ instrument, seconds, notes }) {
  const samples = new Float64Array(Math.round(seconds * RATE))
  for (const note of notes) add(samples, instruments[instrument], note)
  const peak = samples.reduce((highest, sample) => Math.max(highest, Math.abs(sample)), 0)
  const data = Int16Array.from(samples, (sample) => (sample / peak) * LOUDEST * 32_767)
  return Buffer.concat([header(data.byteLength), Buffer.from(data.buffer)])
}

function add(samples, overtones, [start, pitch, length, lastPitch = pitch]) {
  const first = Math.round(start * RATE)
  const count = Math.min(Math.round(length * RATE), samples.length - first)
  let turns = 0
  for (let index = 0; index < count; index++) {
    const time = index / RATE
    const left = (count - index) / RATE
    turns += (pitch + ((lastPitch - pitch) * index) / count) / RATE
    const level = Math.min(1, time / RISE, left / (RISE * 3))
    for (const [overtone, loudness, fading] of overtones) {
      const wave = Math.sin(2 * Math.PI * overtone * turns)
      samples[first + index] += wave * loudness * level * Math.exp(-fading * time)
    }
  }
}

/** One channel of 16 bits. */
function header(size) {
  const bytes = Buffer.alloc(44)
  bytes.write('RIFF', 0)
  bytes.writeUInt32LE(36 + size, 4)
  bytes.write('WAVEfmt ', 8)
  bytes.writeUInt32LE(16, 16)
  bytes.writeUInt16LE(1, 20)
  bytes.writeUInt16LE(1, 22)
  bytes.writeUInt32LE(RATE, 24)
  bytes.writeUInt32LE(RATE * 2, 28)
  bytes.writeUInt16LE(2, 32)
  bytes.writeUInt16LE(16, 34)
  bytes.write('data', 36)
  bytes.writeUInt32LE(size, 40)
  return bytes
}
