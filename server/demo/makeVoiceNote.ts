/**
 * Synthesises a wobbling hum as 8-bit mono samples and puts a 44-byte WAV header before them.
 */
const sampleRate = 8000

/** A hum with the rhythm of speech, as a WAV file. */
export function makeVoiceNote(seconds: number): Buffer {
  const samples = Buffer.alloc(sampleRate * seconds)
  for (let index = 0; index < samples.length; index++) {
    const time = index / sampleRate
    const pitch = 150 + 25 * Math.sin(time * 5)
    // The first factor is silent for half of each cycle, which parts the syllables; the second
    // varies their loudness, never below 0.2.
    const syllable = Math.max(0, Math.sin(time * 22)) * Math.max(0.2, Math.sin(time * 2.3))
    // Unsigned 8-bit samples have silence at 128, so values stay between 68 and 188.
    samples[index] = 128 + Math.round(60 * syllable * Math.sin(2 * Math.PI * pitch * time))
  }
  const header = Buffer.alloc(44)
  header.write('RIFF', 0)
  // Counts what follows this field: the 44 header bytes less the first 8, plus the samples.
  header.writeUInt32LE(36 + samples.length, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(sampleRate, 24)
  header.writeUInt32LE(sampleRate, 28)
  header.writeUInt16LE(1, 32)
  header.writeUInt16LE(8, 34)
  header.write('data', 36)
  header.writeUInt32LE(samples.length, 40)
  return Buffer.concat([header, samples])
}
