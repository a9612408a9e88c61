import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { colorFromArgb } from '@/core/utils/argb'
import { preferences } from '@/platform/preferences'

export interface BubbleColors {
  /** Of the user's own messages. */
  readonly outgoing: string
  readonly incoming: string
}

export const defaultBubbleColors: BubbleColors = { outgoing: '#8de0c7', incoming: '#ffffff' }

/** The colours of the bubbles in every conversation that has none of its own. */
export class BubbleColorNotifier extends Notifier<BubbleColors> {
  constructor() {
    super(defaultBubbleColors)
    void this.load()
  }

  private async load(): Promise<void> {
    const outgoing = await preferences.number('bubble_outgoing_color')
    const incoming = await preferences.number('bubble_incoming_color')
    if (outgoing === undefined && incoming === undefined) return
    const { state } = this
    this.publish({
      outgoing: outgoing === undefined ? state.outgoing : colorFromArgb(outgoing),
      incoming: incoming === undefined ? state.incoming : colorFromArgb(incoming),
    })
  }
}

export const bubbleColorProvider = notifierProvider(() => new BubbleColorNotifier())
