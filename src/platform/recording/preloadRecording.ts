import { keepCode } from '../keepCode'
import encoderWorker from './encoder.worker?worker&url'
import samplesWorklet from './samples.worklet?worker&url'

/** People also speak where there is no network. */
export const preloadRecording = () => keepCode(encoderWorker, samplesWorklet)
