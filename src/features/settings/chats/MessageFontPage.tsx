import { Slider } from '@base-ui/react/slider'
import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import { messageFontSizeProvider } from '@/domain/appearance/messageFontSizeProvider'
import type { Room } from '@/domain/appearance/roomChoice'
import {
  fontSizes,
  nearestFontSize,
  roomFontSizeProvider,
} from '@/domain/appearance/roomFontSizeProvider'
import { useClose } from '@/shared/router/page'
import { storeChoice } from '@/shared/utils/storeChoice'
import ChatIcon from '~icons/ic/round-chat-bubble-outline'
import { LookPage } from './LookPage'
import styles from './MessageFontPage.module.css'

const STANDARD = 14
const STEP = 2

/** The size of the messages in one group, or in all conversations. It counts once it is confirmed. */
export function MessageFontPage({ room }: { room: Room | undefined }) {
  const ownChoice = room && roomFontSizeProvider(room)
  const choice = useNotifier(ownChoice ?? messageFontSizeProvider)
  const { bubbles, fontSize } = useWatch(chatAppearanceProvider(room))
  const [wanted, setWanted] = useState<number>()
  const close = useClose()
  const size = wanted ?? nearestFontSize(fontSize)
  const done = async () => {
    if (await storeChoice(choice, size)) close()
  }
  return (
    <LookPage
      title={text('font_size')}
      ownChoice={ownChoice}
      onDone={() => void done()}
      footer={<SizeSlider size={size} onChange={setWanted} />}
    >
      <div className={styles.examples} style={{ fontSize: size }}>
        <div className={styles.mine}>
          <Avatar />
          <span className={styles.words} style={{ background: bubbles.outgoing }}>
            {localized(texts.outgoing)}
          </span>
        </div>
        <div className={styles.other}>
          <Avatar />
          <span className={styles.words} style={{ background: bubbles.incoming }}>
            {localized(texts.incoming)}
          </span>
        </div>
      </div>
    </LookPage>
  )
}

const Avatar = () => (
  <span className={styles.avatar} aria-hidden>
    <ChatIcon />
  </span>
)

function SizeSlider({ size, onChange }: { size: number; onChange: (size: number) => void }) {
  const label = size === STANDARD ? localized(texts.standard) : String(Math.round(size))
  return (
    <Slider.Root
      value={size}
      min={fontSizes.smallest}
      max={fontSizes.largest}
      step={STEP}
      onValueChange={onChange}
    >
      <div className={styles.sizes} aria-hidden>
        <span>A</span>
        <span>{label}</span>
        <span>A</span>
      </div>
      <Slider.Control className={styles.slider}>
        <Slider.Track className={styles.track}>
          <Slider.Indicator className={styles.passed} />
          <Slider.Thumb
            className={styles.thumb}
            aria-label={text('font_size')}
            getAriaValueText={() => label}
          />
        </Slider.Track>
      </Slider.Control>
    </Slider.Root>
  )
}

const texts = {
  outgoing: { zhCN: '预览字体大小', zhTW: '預覽字體大小', en: 'Font size preview' },
  incoming: {
    zhCN: '拖动下面的滑块，可调整聊天文字大小。',
    zhTW: '拖動下方的滑桿，可調整聊天文字大小。',
    en: 'Move the slider to change the chat text size.',
  },
  standard: { zhCN: '标准', zhTW: '標準', en: 'Standard' },
} satisfies Record<string, Texts>
