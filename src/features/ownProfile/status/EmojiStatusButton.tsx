import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import type { EmojiPick } from '@/features/stickers/EmojiPick'
import { lazyView } from '@/shared/router/lazyView'
import { useOpenCheck } from '@/shared/router/page'
import { EmojiStatusWidget } from '@/shared/widgets/names/EmojiStatusWidget'
import { showSheet } from '@/shared/widgets/showDialog'
import styles from './EmojiStatusButton.module.css'

const EmojiStatusSheet = lazyView(async () => (await import('./EmojiStatusSheet')).EmojiStatusSheet)

/** The emoji beside the user's name, to be changed with a tap. */
export function EmojiStatusButton() {
  const auth = useNotifier(authServiceProvider)
  const isOpen = useOpenCheck()
  const status = useWatch(authServiceProvider, ({ user }) => user?.emojiAvatar?.trim() ?? '')
  const fallback = useWatch(systemSettingsProvider, ({ value }) => value?.defaultEmojiStatus)

  const change = async () => {
    GlobalHaptics.selection()
    const pick = await showSheet<EmojiPick>(<EmojiStatusSheet hasStatus={status !== ''} />)
    if (!pick || !isOpen()) return
    if (pick.kind !== 'emoji') return AppSnackBar.show(localized(texts.onlyEmojis))
    if (pick.emoji === status) return
    const { code } = await auth.updateProfile({ emoji_avatar: pick.emoji })
    if (code !== 0 && isOpen()) AppSnackBar.error(text('save_failed'))
  }
  const label = localized(texts.label)
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={label}
      title={label}
      onClick={() => void change()}
    >
      <EmojiStatusWidget emoji={status || fallback || '😊'} size={32} />
    </button>
  )
}

const texts = {
  label: { zhCN: '设置表情状态', zhTW: '設定表情狀態', en: 'Set emoji status' },
  onlyEmojis: {
    zhCN: '表情状态不支持图片贴纸，请选择普通表情',
    zhTW: '表情狀態不支援圖片貼圖，請選擇一般表情',
    en: 'Choose an emoji instead of an image sticker.',
  },
} satisfies Record<string, Texts>
