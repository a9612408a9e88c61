import { type ReactNode, type RefObject, useMemo, useRef } from 'react'
import { Virtualizer, type VirtualizerHandle } from 'virtua'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { drawn } from '@/platform/display'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { useHeight } from '@/shared/utils/useHeight'
import type { ContactSection } from '@/shared/widgets/contacts/groupByLetter'
import styles from './ContactDirectory.module.css'
import { ContactRow } from './ContactRow'
import { DirectoryIndex } from './DirectoryIndex'

const ROW_HEIGHT = 56

interface Props {
  sections: readonly ContactSection[]
  /** With the letters above the sections, and the index at the side. */
  isLettered: boolean
  onTap: (contact: ContactItem) => void
  scroller: RefObject<HTMLDivElement | null>
  /** Scrolls with the contacts, above them. */
  head?: ReactNode
  /** After the last one, or in their place. */
  foot: ReactNode
}

/** Any number of contacts, and the way to each letter. */
export function ContactDirectory(props: Props) {
  const { sections, isLettered, onTap, scroller, head, foot } = props
  const list = useRef<VirtualizerHandle>(null)
  const [top, topHeight] = useHeight()
  const rows = useMemo(() => rowsOf(sections, isLettered), [sections, isLettered])
  const letters = useMemo(() => sections.map(({ letter }) => letter), [sections])
  const go = (letter: string) => list.current?.scrollToIndex(rows.indexOf(letter))
  /** The next press of Tab leads to the first contact there. */
  const enter = async (letter: string) => {
    go(letter)
    await drawn()
    scroller.current?.querySelector<HTMLElement>(`[data-letter="${letter}"]`)?.focus()
  }
  return (
    <div className={styles.directory}>
      {isLettered && (
        <DirectoryIndex
          key={letters.join('')}
          letters={letters}
          onSelect={go}
          onEnter={(letter) => void enter(letter)}
        />
      )}
      <div
        ref={scroller}
        className={styles.scroller}
        data-lettered={isLettered || undefined}
        onTouchMove={closeKeyboard}
      >
        <div ref={top}>{head}</div>
        <Virtualizer
          ref={list}
          data={rows}
          itemSize={ROW_HEIGHT}
          scrollRef={scroller}
          startMargin={topHeight}
        >
          {(row, index) =>
            typeof row === 'string' ? (
              <h2 key={row} className={styles.letter} data-letter={row} tabIndex={-1}>
                {row}
              </h2>
            ) : (
              <ContactRow
                key={row.stableKey}
                contact={row}
                hasLine={typeof rows[index + 1] === 'object'}
                onTap={onTap}
              />
            )
          }
        </Virtualizer>
        {foot}
      </div>
    </div>
  )
}

/** The contacts in their order, and before each section its letter. */
function rowsOf(sections: readonly ContactSection[], isLettered: boolean) {
  return sections.flatMap(({ letter, contacts }): readonly (string | ContactItem)[] =>
    isLettered ? [letter, ...contacts] : contacts,
  )
}
