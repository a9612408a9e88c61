import { memo } from 'react'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { AvatarWidget } from '../avatar/AvatarWidget'
import { RoundTick } from '../RoundTick'
import styles from './ContactTickRow.module.css'

interface Props {
  contact: ContactItem
  /** Below the name. */
  note?: string
  isTicked: boolean
  isDisabled?: boolean
  onToggle: (contact: ContactItem) => void
}

/** A contact that can be chosen among others. */
export const ContactTickRow = memo(function ContactTickRow(props: Props) {
  const { contact, note, isTicked, isDisabled, onToggle } = props
  const { stableKey, name, avatar } = contact
  return (
    <label className={styles.row}>
      <RoundTick
        type="checkbox"
        checked={isTicked}
        disabled={isDisabled}
        onChange={() => onToggle(contact)}
      />
      <AvatarWidget name={name} avatarUrl={avatar} userId={stableKey} size={40} />
      <span className={styles.texts}>
        <span className={styles.name}>{name}</span>
        {note && <span className={styles.note}>{note}</span>}
      </span>
    </label>
  )
})
