const RATE = 8_000

/** A quiet recording, as a WAV file. */
export function aVoice(seconds: number): File {
  const length = RATE * seconds
  const header = new DataView(new ArrayBuffer(44))
  const words: [number, string][] = [
    [0, 'RIFF'],
    [8, 'WAVEfmt '],
    [36, 'data'],
  ]
  for (const [offset, word] of words) {
    for (const [index, letter] of [...word].entries()) {
      header.setUint8(offset + index, letter.charCodeAt(0))
    }
  }
  const numbers = [
    [4, 36 + length],
    [16, 16],
    [24, RATE],
    [28, RATE],
    [40, length],
  ] as const
  for (const [offset, value] of numbers) header.setUint32(offset, value, true)
  // Plain samples, one channel, one byte each.
  header.setUint32(20, 0x0001_0001, true)
  header.setUint32(32, 0x0008_0001, true)
  return new File([header, new Uint8Array(length).fill(128)], 'voice.wav', { type: 'audio/wav' })
}
