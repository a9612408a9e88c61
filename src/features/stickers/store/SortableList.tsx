import {
  type Announcements,
  closestCenter,
  DndContext,
  type DragEndEvent,
  KeyboardSensor,
  type Modifier,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import {
  SortableContext,
  sortableKeyboardCoordinates,
  useSortable,
  verticalListSortingStrategy,
} from '@dnd-kit/sortable'
import { type ReactNode, useCallback } from 'react'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import DragIcon from '~icons/ic/round-drag-handle'
import styles from './rows.module.css'

interface Entry {
  readonly id: string
}

interface Props<T extends Entry> {
  items: readonly T[]
  /** Read out by screen readers. */
  nameOf: (item: T) => string
  /** The user has put an item where another one stood. */
  onMove: (id: string, place: string) => void
  /** Draws an item, without its handle. */
  children: (item: T) => ReactNode
}

/** Rows that the user puts in order: with a finger or a mouse on the handle, or with the arrow keys. */
export function SortableList<T extends Entry>({ items, nameOf, onMove, children }: Props<T>) {
  const sensors = useSensors(
    useSensor(PointerSensor),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  )
  const ids = items.map(({ id }) => id)
  const drop = ({ active, over }: DragEndEvent) => {
    if (over && over.id !== active.id) onMove(String(active.id), String(over.id))
  }
  return (
    <DndContext
      sensors={sensors}
      collisionDetection={closestCenter}
      modifiers={[upAndDown]}
      // To the sides lie other pages.
      autoScroll={{ threshold: { x: 0, y: 0.15 } }}
      accessibility={{
        announcements: announcementsFor(ids),
        screenReaderInstructions: { draggable: localized(texts.howTo) },
      }}
      onDragEnd={drop}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        <PreferenceGroup>
          {items.map((item) => (
            <SortableRow key={item.id} id={item.id} name={nameOf(item)}>
              {children(item)}
            </SortableRow>
          ))}
        </PreferenceGroup>
      </SortableContext>
    </DndContext>
  )
}

const upAndDown: Modifier = ({ transform }) => ({ ...transform, x: 0 })

function SortableRow({ id, name, children }: { id: string; name: string; children: ReactNode }) {
  const {
    setNodeRef,
    setActivatorNodeRef,
    attributes,
    listeners,
    transform,
    transition,
    isDragging,
  } = useSortable({ id, attributes: { roleDescription: localized(texts.handle) } })
  const follow = useCallback(
    (row: HTMLElement | null) => {
      setNodeRef(row)
      const passOn = passFocusOn(row)
      return () => {
        setNodeRef(null)
        passOn?.()
      }
    },
    [setNodeRef],
  )
  return (
    <div
      ref={follow}
      className={styles.row}
      data-held={isDragging || undefined}
      style={{ transform: transform ? `translateY(${transform.y}px)` : undefined, transition }}
    >
      {children}
      <button
        ref={setActivatorNodeRef}
        {...attributes}
        {...listeners}
        type="button"
        className={styles.handle}
        aria-label={`${localized(texts.move)}: ${name}`}
      >
        <DragIcon />
      </button>
    </div>
  )
}

function announcementsFor(ids: readonly UniqueIdentifier[]): Announcements {
  const place = (entry: Entry | { id: UniqueIdentifier } | null) =>
    entry
      ? fill(localized(texts.place), { place: ids.indexOf(entry.id) + 1, count: ids.length })
      : ''
  return {
    onDragStart: ({ active }) => place(active),
    onDragOver: ({ over }) => place(over),
    onDragEnd: ({ over }) => place(over),
    onDragCancel: ({ active }) => place(active),
  }
}

const texts = {
  move: { zhCN: '移动', zhTW: '移動', en: 'Move' },
  handle: { zhCN: '排序手柄', zhTW: '排序手柄', en: 'handle' },
  place: {
    zhCN: '第 {place} 位，共 {count} 位',
    zhTW: '第 {place} 位，共 {count} 位',
    en: '{place} of {count}',
  },
  howTo: {
    zhCN: '按空格键拿起，用方向键移动，再按空格键放下，按 Esc 键取消。',
    zhTW: '按空白鍵拿起，用方向鍵移動，再按空白鍵放下，按 Esc 鍵取消。',
    en: 'Press Space to pick it up, move it with the arrow keys, and press Space to drop it or Escape to cancel.',
  },
} satisfies Record<string, Texts>
