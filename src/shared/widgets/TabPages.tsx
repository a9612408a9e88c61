import { type ReactNode, type UIEvent, useLayoutEffect, useRef } from 'react'
import { reducedMotion } from '@/platform/display'
import styles from './TabPages.module.css'

interface Tab {
  readonly id: string
}

interface Props<T extends Tab> {
  tabs: readonly T[]
  /** The id of a tab. */
  selected: string
  onSelect: (id: string) => void
  nameOf: (tab: T) => string
  /** Draws the page of a tab. */
  children: (tab: T) => ReactNode
  /** How far from the selected page others are drawn. Those further away forget what the user did there. */
  reach?: number
  className?: string
}

/** One page for each tab, side by side; a swipe leads to the next. */
export function TabPages<T extends Tab>(props: Props<T>) {
  const { tabs, selected, onSelect, nameOf, children, reach = 1, className = '' } = props
  const pager = useRef<HTMLDivElement>(null)
  const index = tabs.findIndex(({ id }) => id === selected)
  /** All begin on the first page. */
  const last = useRef({ selected, index: 0 })
  /** Where a tab has led. The pages belong there until the user moves them. */
  const goal = useRef<{ index: number; isReached: boolean }>(undefined)

  useLayoutEffect(() => {
    const before = last.current
    last.current = { selected, index }
    const element = pager.current
    if (!element || (before.selected === selected && before.index === index)) return
    const isReached = pageOf(element) === index
    if (isReached && !goal.current) return
    goal.current = { index, isReached }
    const isNeighbour = before.selected !== selected && Math.abs(before.index - index) === 1
    scrollToPage(element, index, isNeighbour && !reducedMotion() ? 'smooth' : 'instant')
  }, [selected, index])

  const takeOver = () => {
    goal.current = undefined
  }
  const follow = ({ currentTarget }: UIEvent<HTMLElement>) => {
    const page = pageOf(currentTarget)
    if (page === undefined) {
      if (goal.current?.isReached) takeOver()
    } else if (!goal.current) {
      const tab = tabs[page]
      if (tab && tab.id !== selected) onSelect(tab.id)
    } else if (page === goal.current.index) {
      goal.current.isReached = true
    } else if (goal.current.isReached) {
      // Now and then Chromium jumps back to the page before. Whoever swipes passes what lies between.
      scrollToPage(currentTarget, goal.current.index, 'instant')
    }
  }

  return (
    <div
      ref={pager}
      className={`${styles.pager} ${className}`}
      onScroll={follow}
      onPointerDown={takeOver}
      onWheel={takeOver}
    >
      {tabs.map((tab, at) => (
        <section key={tab.id} className={styles.page} aria-label={nameOf(tab)} inert={at !== index}>
          {Math.abs(at - index) <= reach && children(tab)}
        </section>
      ))}
    </div>
  )
}

function scrollToPage(pager: HTMLElement, index: number, behavior: ScrollBehavior): void {
  pager.scrollTo({ left: index * pager.clientWidth, behavior })
}

/** Undefined between two pages. */
function pageOf({ scrollLeft, clientWidth }: HTMLElement): number | undefined {
  const page = Math.round(scrollLeft / clientWidth)
  return Math.abs(scrollLeft - page * clientWidth) <= 1 ? page : undefined
}
