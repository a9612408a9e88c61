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

export interface AudioOutput {
  /** No web page can choose: what it plays comes out where the system wants. */
  canChooseRoute(): boolean
  applyRoute(route: AudioRoute | 'usual'): Promise<void>
}

export const audioOutput: AudioOutput = {
  canChooseRoute: isNative,
  async applyRoute(route) {
    await channel.invoke('setContext', contexts[route])
  },
}
