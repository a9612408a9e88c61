import { text } from '@/core/i18n/text'
import { withoutPaymentData } from '@/domain/messages/texts/withoutPaymentData'
import { useClose } from '@/shared/router/page'
import { Excerpt } from '@/shared/widgets/Excerpt'
import { IconButton } from '@/shared/widgets/IconButton'
import PinIcon from '~icons/ic/outline-push-pin'
import CloseIcon from '~icons/ic/round-close'
import type { PinnedMessageEntry } from './PinnedMessageEntry'
import styles from './PinnedMessageList.module.css'

interface Props {
  entries: readonly PinnedMessageEntry[]
  title: string
  /** For messages without text. */
  placeholder: string
  unpinTooltip: string
  onSelect: (messageId: string, unpin: boolean) => void
}

/** The content of the sheet with all pinned messages. */
export function PinnedMessageList(props: Props) {
  const { entries, title, placeholder, unpinTooltip, onSelect } = props
  const close = useClose()
  return (
    <section className={styles.list}>
      <header className={styles.heading}>
        <h2 className={styles.title}>
          {title} ({entries.length})
        </h2>
        <IconButton icon={<CloseIcon />} label={text('close')} onClick={() => close()} />
      </header>
      <div className={styles.rows}>
        {entries.map(({ messageId, text, canUnpin }) => (
          <div key={messageId} className={styles.row}>
            <button
              type="button"
              className={styles.entry}
              onClick={() => onSelect(messageId, false)}
            >
              <PinIcon className={styles.pin} />
              <Excerpt className={styles.text} text={withoutPaymentData(text) || placeholder} />
            </button>
            {canUnpin && (
              <IconButton
                icon={<CloseIcon />}
                label={unpinTooltip}
                title={unpinTooltip}
                onClick={() => onSelect(messageId, true)}
              />
            )}
          </div>
        ))}
      </div>
    </section>
  )
}
