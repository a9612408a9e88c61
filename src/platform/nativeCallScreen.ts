import { nativeChannel } from './nativeChannel'

type Json = Readonly<Record<string, unknown>>

/** What the system's call screen shows, and gives back with everything that it tells of the call. */
export interface NativeCall {
  readonly id: string
  readonly callerName: string
  readonly handle: string
  readonly appName: string
  readonly avatar?: string | undefined
  /** 1 with pictures. */
  readonly type: 0 | 1
  readonly durationMs: number
  readonly acceptText: string
  readonly declineText: string
  /** Stands among the notifications when nobody has answered. */
  readonly missedCallText?: string | undefined
  readonly extra: Json
  readonly android: Json
  readonly ios: Json
}

export interface NativeCallEvent {
  readonly kind:
    | 'accept'
    | 'decline'
    | 'ended'
    | 'timeout'
    | 'incoming'
    | 'start'
    | 'holdToggled'
    | 'muteToggled'
    | 'dtmfToggled'
    | 'groupToggled'
    | 'audioSessionToggled'
    | 'voipTokenUpdated'
  /** An object or its text, shaped like an active call. */
  readonly body: unknown
}

/** The system's own screen for calls, which also rings over the lock screen. Browsers have none. */
export interface NativeCallScreen {
  /** False when it cannot ring. */
  showIncomingCall(call: NativeCall): Promise<boolean>
  endCall(id: string): Promise<void>
  /** The screen stays, its ringing ends. */
  silence(id: string): Promise<void>
  markConnected(id: string): Promise<void>
  activeCalls(): Promise<readonly unknown[]>
  listen(listener: (event: NativeCallEvent) => void): () => void
}

const channel = nativeChannel('com.muv/call_screen')

export const nativeCallScreen: NativeCallScreen = {
  showIncomingCall: async (call) => (await channel.invoke('showIncomingCall', { call })) === true,
  endCall: async (id) => void (await channel.invoke('endCall', { id })),
  silence: async (id) => void (await channel.invoke('silence', { id })),
  markConnected: async (id) => void (await channel.invoke('markConnected', { id })),
  async activeCalls() {
    const calls = await channel.invoke('activeCalls')
    return Array.isArray(calls) ? calls : []
  },
  listen: (listener) => channel.listen('event', (event) => listener(event as NativeCallEvent)),
}
