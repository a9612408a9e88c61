import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import {
  backgroundGradients,
  type ChatBackground,
  gradientBackground,
  gradientIndex,
  solidBackground,
} from '@/domain/appearance/ChatBackground'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import { chatBackgroundProvider } from '@/domain/appearance/chatBackgroundProvider'
import { roomBackgroundProvider } from '@/domain/appearance/roomBackgroundProvider'
import type { Room } from '@/domain/appearance/roomChoice'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { storeChoice } from '@/shared/utils/storeChoice'
import { ChatBackgroundWidget } from '@/shared/widgets/chatBackground/ChatBackgroundWidget'
import { showDialog } from '@/shared/widgets/showDialog'
import ColorIcon from '~icons/ic/outline-palette'
import AlbumIcon from '~icons/ic/outline-photo-library'
import CheckIcon from '~icons/ic/round-check'
import styles from './BackgroundPage.module.css'
import { ChatSample } from './ChatSample'
import { LookPage } from './LookPage'
import { SolidColorDialog } from './SolidColorDialog'

/** What lies behind the messages of one group, or of all conversations. */
export function BackgroundPage({ room }: { room: Room | undefined }) {
  const ownChoice = room && roomBackgroundProvider(room)
  const choice = useNotifier(ownChoice ?? chatBackgroundProvider)
  const sample = [texts.hello, texts.answer, texts.reply].map(localized)
  const choose = (background: ChatBackground) => storeChoice(choice, background)
  const chooseColor = () =>
    void showDialog(<SolidColorDialog onChoose={(color) => choose(solidBackground(color))} />)
  const tellLater = () => {
    GlobalHaptics.selection()
    AppSnackBar.show(localized(texts.albumLater))
  }
  return (
    <LookPage title={localized(texts.title)} ownChoice={ownChoice}>
      <ChatSample room={room} height={280} messages={sample} />
      <Gradients room={room} onChoose={(index) => void choose(gradientBackground(index))} />
      <div className={styles.options}>
        <Option icon={<AlbumIcon />} label={localized(texts.album)} onTap={tellLater}>
          <span className={styles.badge}>{localized(texts.soon)}</span>
        </Option>
        <Option icon={<ColorIcon />} label={localized(texts.color)} onTap={chooseColor} />
      </div>
    </LookPage>
  )
}

interface GradientsProps {
  room: Room | undefined
  onChoose: (index: number) => void
}

function Gradients({ room, onChoose }: GradientsProps) {
  const chosen = useWatch(chatAppearanceProvider(room), ({ background }) =>
    gradientIndex(background),
  )
  const choose = (index: number) => {
    GlobalHaptics.light()
    onChoose(index)
  }
  return (
    <div ref={followArrowKeys} className={styles.grid}>
      {backgroundGradients.map((_, index) => (
        <button
          key={index}
          type="button"
          className={styles.tile}
          aria-label={`${text('chat_background')} ${index + 1}`}
          aria-pressed={index === chosen}
          onClick={() => choose(index)}
        >
          <ChatBackgroundWidget background={gradientBackground(index)} />
          {index === chosen && <CheckIcon className={styles.check} />}
        </button>
      ))}
    </div>
  )
}

interface OptionProps {
  icon: ReactNode
  label: string
  onTap: () => void
  /** Below the label. */
  children?: ReactNode
}

function Option({ icon, label, onTap, children }: OptionProps) {
  return (
    <button type="button" className={styles.option} onClick={onTap}>
      {icon}
      {label}
      {children}
    </button>
  )
}

const texts = {
  title: { zhCN: '聊天背景', zhTW: '聊天背景', en: 'Chat background' },
  hello: {
    zhCN: '你好！今天怎么样？',
    zhTW: '你好！今天怎麼樣？',
    en: 'Hi! How is your day going?',
  },
  answer: {
    zhCN: '很好，谢谢！你呢？',
    zhTW: '很好，謝謝！你呢？',
    en: 'Pretty good, thanks. How about you?',
  },
  reply: { zhCN: '我也很好 😊', zhTW: '我也很好 😊', en: 'I am doing great too 😊' },
  album: { zhCN: '从相册选择', zhTW: '從相簿選擇', en: 'Choose from Album' },
  soon: { zhCN: '即将上线', zhTW: '即將上線', en: 'Soon' },
  albumLater: {
    zhCN: '相册背景功能正在开发中',
    zhTW: '相簿背景功能正在開發中',
    en: 'Album backgrounds are coming soon',
  },
  color: { zhCN: '纯色背景', zhTW: '純色背景', en: 'Solid Background' },
} satisfies Record<string, Texts>
