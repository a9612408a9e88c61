import { isForbidden, isRefusal } from '../capturePermission'

/** As it is heard: voices keep their sound. */
const untouched = { autoGainControl: false, echoCancellation: false, noiseSuppression: false }

/** The user does not let the client hear them. */
export class MicrophoneRefused extends Error {
  /** @param isFinal nobody will be asked again: only the settings can change it */
  constructor(readonly isFinal: boolean) {
    super('The microphone was refused')
  }
}

/** Asks the user when that is needed. */
export async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: untouched })
  } catch (error) {
    throw isRefusal(error) ? new MicrophoneRefused(await isForbidden('microphone')) : error
  }
}
