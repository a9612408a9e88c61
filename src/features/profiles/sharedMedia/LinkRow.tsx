import { LinkUtils } from '@/core/utils/LinkUtils'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'
import { clampLines } from '@/shared/utils/clampLines'
import LinkIcon from '~icons/ic/round-link'
import styles from './LinkRow.module.css'
import { sharedBy } from './sharedBy'

export const linksOf = ({ text = '' }: ChatMediaItem) => LinkUtils.extractLinks(text)

/** The links of one message. */
export function LinkRow({ item }: { item: ChatMediaItem }) {
  return (
    <div className={styles.card}>
      {linksOf(item).map((link, index) => (
        <button
          key={index}
          type="button"
          className={styles.link}
          onClick={() => void LinkUtils.openLink(link)}
        >
          <LinkIcon className={styles.icon} />
          <span className={styles.words}>
            <span className={styles.address} style={clampLines(2)}>
              {LinkUtils.shownLink(link)}
            </span>
            <span className={styles.facts}>{sharedBy(item)}</span>
          </span>
        </button>
      ))}
    </div>
  )
}
