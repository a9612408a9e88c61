import { type ReactNode, useMemo, useRef } from 'react'
import { Virtualizer } from 'virtua'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { PullToRefresh } from '../PullToRefresh'
import styles from './ContactRows.module.css'
import type { ContactSection } from './groupByLetter'

interface Props {
  sections: readonly ContactSection[]
  /** Draws one contact. */
  children: (contact: ContactItem) => ReactNode
  onRefresh: () => Promise<unknown>
}

/** Any number of contacts under their letters. */
export function ContactRows({ sections, children, onRefresh }: Props) {
  const scroller = useRef<HTMLDivElement>(null)
  const rows = useMemo(() => sections.flatMap(rowsOf), [sections])
  return (
    <PullToRefresh className={styles.list} scroller={scroller} onRefresh={onRefresh}>
      <div onTouchMove={closeKeyboard}>
        <Virtualizer data={rows} scrollRef={scroller}>
          {({ contact, letter }) => (
            <div key={contact.stableKey}>
              {letter && <h2 className={styles.letter}>{letter}</h2>}
              {children(contact)}
            </div>
          )}
        </Virtualizer>
      </div>
    </PullToRefresh>
  )
}

/** The first one of a section bears its letter. */
function rowsOf({ letter, contacts }: ContactSection) {
  return contacts.map((contact, index) => ({ contact, letter: index === 0 ? letter : undefined }))
}
