import { memo } from 'react'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { AvatarWidget } from '../avatar/AvatarWidget'
import { RoundTick } from '../RoundTick'
import styles from './ContactTickRow.module.css'

interface Props {
  contact: ContactItem
  isTicked: boolean
  onToggle: (contact: ContactItem) => void
}

/** A contact that can be chosen among others. */
export const ContactTickRow = memo(function ContactTickRow({ contact, isTicked, onToggle }: Props) {
  const { stableKey, name, avatar } = contact
  return (
    <label className={styles.row}>
      <RoundTick type="checkbox" checked={isTicked} onChange={() => onToggle(contact)} />
      <AvatarWidget name={name} avatarUrl={avatar} userId={stableKey} size={40} />
      <span className={styles.name}>{name}</span>
    </label>
  )
})
