import { type RefObject, useMemo } from 'react'
import { Virtualizer } from 'virtua'
import { useWatch } from '@/core/container/react'
import { InboxEntry } from './InboxEntry'
import type { InboxRow } from './InboxRow'
import { inboxRowsProvider } from './inboxRowsProvider'
import { useHeldPosition } from './useHeldPosition'

/** Of every row; the style sheets of the rows keep to it. */
const ROW_HEIGHT = 72

interface Props {
  scroller: RefObject<HTMLDivElement | null>
  /** Where the list begins in the scroller, in pixels. */
  start: number
}

/** All entries of the inbox; only those near the view are drawn. */
export function InboxList({ scroller, start }: Props) {
  const rows = useWatch(inboxRowsProvider)
  const keys = useMemo(() => rows.map(keyOf), [rows])
  useHeldPosition(scroller, keys, start, ROW_HEIGHT)
  return (
    <Virtualizer data={rows} itemSize={ROW_HEIGHT} scrollRef={scroller} startMargin={start}>
      {(row) => <InboxEntry key={keyOf(row)} row={row} />}
    </Virtualizer>
  )
}

const utilityKeys = { fileAssistant: 'inbox-file-assistant', bulletin: 'inbox-announcement-row' }

const keyOf = (row: InboxRow) => (typeof row === 'string' ? utilityKeys[row] : row.chat.id)
