declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: typeof AudioWorkletProcessor): void

/** Samples in one message: 46 ms. */
const LENGTH = 2048

/** Hands the sound of the microphone over in pieces. */
class Samples extends AudioWorkletProcessor {
  private piece = new Float32Array(LENGTH)
  private filled = 0

  process([input]: Float32Array[][]): boolean {
    const samples = input?.[0]
    if (!samples) return true
    this.piece.set(samples, this.filled)
    this.filled += samples.length
    if (this.filled < LENGTH) return true
    this.port.postMessage(this.piece, [this.piece.buffer])
    this.piece = new Float32Array(LENGTH)
    this.filled = 0
    return true
  }
}

registerProcessor('samples', Samples)

export {}
