import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { haveSameValues } from '@/core/utils/haveSameValues'
import { defaultBubbles } from '@/domain/appearance/bubbleColorProvider'
import { chatAppearanceProvider } from '@/domain/appearance/chatAppearanceProvider'
import type { Room } from '@/domain/appearance/roomChoice'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { useNavigator } from '@/shared/router/page'
import { ChatBackgroundWidget } from '@/shared/widgets/chatBackground/ChatBackgroundWidget'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { AlertSwitch } from '../notifications/AlertSwitch'
import { BackgroundPage } from './BackgroundPage'
import { BubbleColorPage } from './BubbleColorPage'
import styles from './ChatSettingsPage.module.css'
import { MessageFontPage } from './MessageFontPage'

/** How conversations look: all of them, or one group alone. */
export function ChatSettingsPage({ groupId }: { groupId?: string }) {
  useLanguage()
  const account = useWatch(accountProvider)
  const room = groupId ? { account, chat: groupId } : undefined
  return (
    <PreferenceSurface title={text('chat_settings')}>
      <div className={styles.page}>
        {!room && <PreviewSection />}
        <PreferenceCaption text={room ? localized(onlyHere) : text('appearance')} />
        <LookSection room={room} />
      </div>
    </PreferenceSurface>
  )
}

function PreviewSection() {
  return (
    <>
      <PreferenceCaption text={text('messages')} />
      <PreferenceGroup>
        <AlertSwitch
          name="showPreview"
          title={text('message_preview')}
          subtitle={text('show_message_in_notification')}
        />
      </PreferenceGroup>
    </>
  )
}

function LookSection({ room }: { room: Room | undefined }) {
  const navigator = useNavigator()
  const { background, bubbles, fontSize } = useWatch(chatAppearanceProvider(room))
  return (
    <PreferenceGroup>
      <PreferenceRow
        title={text('chat_background')}
        subtitle={text('custom_chat_background')}
        trailing={
          <span className={styles.thumbnail}>
            <ChatBackgroundWidget background={background} />
          </span>
        }
        showChevron
        onTap={() => void navigator.push(<BackgroundPage room={room} />)}
      />
      <PreferenceRow
        title={text('bubble_color')}
        subtitle={haveSameValues(bubbles, defaultBubbles) && text('default')}
        trailing={
          <span className={styles.colors}>
            <span className={styles.color} style={{ background: bubbles.incoming }} />
            <span className={styles.color} style={{ background: bubbles.outgoing }} />
          </span>
        }
        showChevron
        onTap={() => void navigator.push(<BubbleColorPage room={room} />)}
      />
      <PreferenceRow
        title={text('font_size')}
        value={String(Math.round(fontSize))}
        onTap={() => void navigator.push(<MessageFontPage room={room} />)}
      />
    </PreferenceGroup>
  )
}

const onlyHere = {
  zhCN: '仅在本机当前群聊生效',
  zhTW: '僅在本機目前群聊生效',
  en: 'Only for this group on this device',
}
