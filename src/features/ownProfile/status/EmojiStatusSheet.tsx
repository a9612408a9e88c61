import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { EmojiPick } from '@/features/stickers/EmojiPick'
import { PanelEmojiPicker } from '@/features/stickers/PanelEmojiPicker'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { IconButton } from '@/shared/widgets/IconButton'
import CloseIcon from '~icons/ic/round-close'
import styles from './EmojiStatusSheet.module.css'

/** Lets the user pick what stands beside their name; an empty emoji takes it away. */
export function EmojiStatusSheet({ hasStatus }: { hasStatus: boolean }) {
  useLanguage()
  const close = useClose<EmojiPick>()
  return (
    <div className={styles.sheet}>
      <header className={styles.header}>
        <IconButton icon={<CloseIcon />} label={text('cancel')} onClick={() => close()} />
        <h2 className={styles.title}>{localized(texts.title)}</h2>
        {hasStatus && (
          <Button look="text" onClick={() => close({ kind: 'emoji', emoji: '' })}>
            {text('clear')}
          </Button>
        )}
      </header>
      <div className={styles.panel}>
        <PanelEmojiPicker onPick={(pick) => pick.kind !== 'delete' && close(pick)} />
      </div>
    </div>
  )
}

const texts = {
  title: { zhCN: '设置表情状态', zhTW: '設定表情狀態', en: 'Set Emoji Status' },
} satisfies Record<string, Texts>
