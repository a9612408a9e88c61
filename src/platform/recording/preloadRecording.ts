import encoderWorker from './encoder.worker?worker&url'
import samplesWorklet from './samples.worklet?worker&url'

/** Has the browser keep what a recording needs: people also speak where there is no network. */
export function preloadRecording(): void {
  for (const address of [encoderWorker, samplesWorklet]) {
    fetch(address).catch((error) => console.debug('[VoiceRecord] Not preloaded:', error))
  }
}
