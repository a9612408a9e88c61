import encoderWorker from './encoder.worker?worker&url'
import samplesWorklet from './samples.worklet?worker&url'

/** Has the browser keep what a recording needs: people also speak where there is no network. */
export async function preloadRecording(): Promise<void> {
  try {
    const replies = await Promise.all([encoderWorker, samplesWorklet].map((file) => fetch(file)))
    await Promise.all(replies.map((reply) => reply.blob()))
  } catch (error) {
    console.debug('[VoiceRecord] Not preloaded:', error)
  }
}
