import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { groupCardLabel, isGroupCard } from '@/domain/chats/groupCard'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { EmojiStatusWidget } from '@/shared/widgets/names/EmojiStatusWidget'
import PersonIcon from '~icons/ic/outline-contact-page'
import GroupIcon from '~icons/ic/outline-groups'
import ChevronIcon from '~icons/ic/round-chevron-right'
import { useBubbleLook, useMessageActions } from './BubbleScope'
import styles from './ContactBubble.module.css'
import type { BubbleProps } from './MessageBubble'
import { DeliveryStatus } from './parts/DeliveryStatus'
import { SentAt } from './parts/MessageFacts'

/** Names are shorter; but anybody can write a card. */
const MOST_LETTERS = 100

/** The card of a person or group; a tap leads there. */
export function ContactBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const { chatType, canOpenProfile } = useBubbleLook()
  const actions = useMessageActions()
  const { contactUserId: id = '', contactName, contactUsername, contactEmojiAvatar } = message
  const isGroup = isGroupCard(id)
  const leadsOn = isGroup || (id !== '' && (chatType !== 'group' || canOpenProfile))
  const name = contactName?.slice(0, MOST_LETTERS) || text('user')
  return (
    <button
      type="button"
      className={styles.card}
      disabled={!actions || !leadsOn}
      onClick={() => actions?.openCard(message)}
    >
      <span className={styles.head}>
        <AvatarWidget name={name} avatarUrl={message.contactAvatar} userId={id} size={48} />
        <span className={styles.names}>
          <span className={styles.name}>
            <ColoredNameWidget text={name} nameColor={message.contactNicknameColor} maxLines={2} />
            <EmojiStatusWidget emoji={contactEmojiAvatar} size={18} />
          </span>
          {contactUsername && (
            <span className={styles.username}>@{contactUsername.slice(0, MOST_LETTERS)}</span>
          )}
        </span>
        <ChevronIcon className={styles.chevron} />
      </span>
      <span className={styles.foot}>
        {isGroup ? <GroupIcon /> : <PersonIcon />}
        <span className={styles.kind}>{isGroup ? groupCardLabel() : text('contact_card')}</span>
        <SentAt time={message.createdAt} />
        <DeliveryStatus message={message} />
      </span>
    </button>
  )
}
