import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { preferences } from '@/platform/preferences'

export interface MessageSettings {
  /** Pixels. */
  readonly fontSize: number
}

/** How messages are shown in every conversation. */
export class MessageSettingsNotifier extends Notifier<MessageSettings> {
  constructor() {
    super({ fontSize: 14 })
    void this.load()
  }

  private async load(): Promise<void> {
    const fontSize = await preferences.number('msg_font_size_v2')
    if (fontSize !== undefined) this.publish({ ...this.state, fontSize })
  }
}

export const messageSettingsProvider = notifierProvider(() => new MessageSettingsNotifier())
