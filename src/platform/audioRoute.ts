import { nativeChannel } from './nativeChannel'
import { isNative } from './shell'

/** Where voices come out of a phone. */
export type AudioRoute = 'speaker' | 'earpiece'

const channel = nativeChannel('com.muv/audio_route')

const bluetooth = ['allowBluetooth', 'allowBluetoothA2DP']

/** What the two systems have to be told. */
const contexts = {
  speaker: {
    android: {
      speakerphone: true,
      mode: 'normal',
      contentType: 'speech',
      usage: 'media',
      focus: 'gainTransient',
    },
    ios: { category: 'playAndRecord', options: [...bluetooth, 'defaultToSpeaker'] },
  },
  earpiece: {
    android: {
      speakerphone: false,
      mode: 'inCommunication',
      contentType: 'speech',
      usage: 'voiceCommunication',
      focus: 'gainTransient',
    },
    ios: { category: 'playAndRecord', options: bluetooth },
  },
  /** For all other sounds. */
  usual: {
    android: {
      speakerphone: false,
      mode: 'normal',
      contentType: 'music',
      usage: 'media',
      focus: 'none',
    },
    ios: { category: 'playback', options: [] },
  },
}

/** No web page can choose: what it plays comes out where the system wants. */
export const canChooseAudioRoute = isNative

export async function applyAudioRoute(route: AudioRoute | 'usual'): Promise<void> {
  await channel.invoke('setContext', contexts[route])
}
