import { isObject, type JsonObject } from '@/core/utils/json'
import type { NativeChannel } from '@/platform/nativeChannel'

interface Listeners {
  readonly onToken: (token: string) => void
  readonly onReceived: (push: JsonObject) => void
  readonly onTapped: (push: JsonObject) => void
}

/** Google's pushes, with which the native code speaks. */
export class FirebaseMessaging {
  private isListening = false

  constructor(private readonly channel: NativeChannel) {}

  /** Also hands over the push whose tap has started the client. */
  async start({ onToken, onReceived, onTapped }: Listeners): Promise<void> {
    await this.channel.invoke('initialize')
    if (this.isListening) return
    this.isListening = true
    this.channel.listen('onTokenRefresh', (token) => {
      if (typeof token === 'string') onToken(token)
    })
    this.channel.listen('onMessage', (message) => onReceived(payloadOf(message)))
    this.channel.listen('onMessageOpened', (message) => onTapped(payloadOf(message)))
    const first = await this.channel.invoke('getInitialMessage').catch(() => undefined)
    if (first) onTapped(payloadOf(first))
  }

  async token(): Promise<string | undefined> {
    const token = await this.channel.invoke('getToken')
    return typeof token === 'string' && token ? token : undefined
  }

  /** What is still sent to the token before gets lost. */
  async deleteToken(): Promise<void> {
    await this.channel.invoke('deleteToken')
  }
}

/** Words stand apart from the data when the system would have shown them. */
function payloadOf(message: unknown): JsonObject {
  const { data, notification } = isObject(message) ? message : {}
  const words = isObject(notification) && {
    title: notification.title ?? '',
    body: notification.body ?? '',
  }
  return { ...(isObject(data) && data), ...words }
}
