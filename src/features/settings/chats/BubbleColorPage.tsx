import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { haveSameValues } from '@/core/utils/haveSameValues'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { type BubbleColors, bubbleColorProvider } from '@/domain/appearance/bubbleColorProvider'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import { roomBubblesProvider } from '@/domain/appearance/roomBubblesProvider'
import type { Room } from '@/domain/appearance/roomChoice'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { storeChoice } from '@/shared/utils/storeChoice'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import CheckIcon from '~icons/ic/round-check-circle'
import styles from './BubbleColorPage.module.css'
import { bubblePresets } from './bubblePresets'
import { ChatSample } from './ChatSample'
import { LookPage } from './LookPage'

/** The colours of the messages in one group, or in all conversations. */
export function BubbleColorPage({ room }: { room: Room | undefined }) {
  const ownChoice = room && roomBubblesProvider(room)
  const choice = useNotifier(ownChoice ?? bubbleColorProvider)
  const { bubbles } = useWatch(chatAppearanceProvider(room))
  const choose = (colors: BubbleColors) => {
    GlobalHaptics.light()
    void storeChoice(choice, colors)
  }
  return (
    <LookPage title={localized(texts.title)} ownChoice={ownChoice}>
      <ChatSample
        room={room}
        height={158}
        messages={[localized(texts.received), localized(texts.sent)]}
      />
      <PreferenceCaption text={localized(texts.presets)} />
      <div ref={followArrowKeys} className={styles.grid}>
        {bubblePresets.map((colors, index) => (
          <Preset
            key={index}
            label={`${text('bubble_color')} ${index + 1}`}
            colors={colors}
            isChosen={haveSameValues(colors, bubbles)}
            onTap={() => choose(colors)}
          />
        ))}
      </div>
    </LookPage>
  )
}

interface PresetProps {
  label: string
  colors: BubbleColors
  isChosen: boolean
  onTap: () => void
}

function Preset({ label, colors, isChosen, onTap }: PresetProps) {
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={label}
      aria-pressed={isChosen}
      onClick={onTap}
    >
      <span className={styles.incoming} style={{ background: colors.incoming }} />
      <span className={styles.outgoing} style={{ background: colors.outgoing }} />
      {isChosen && <CheckIcon className={styles.check} />}
    </button>
  )
}

const texts = {
  title: { zhCN: '气泡颜色', zhTW: '氣泡顏色', en: 'Bubble colors' },
  received: { zhCN: '收到的消息', zhTW: '收到的消息', en: 'Received message' },
  sent: { zhCN: '发送的消息', zhTW: '傳送的消息', en: 'Sent message' },
  presets: { zhCN: '预设配色', zhTW: '預設配色', en: 'Preset Colors' },
} satisfies Record<string, Texts>
