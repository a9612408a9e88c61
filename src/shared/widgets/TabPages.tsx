import { type ReactNode, useLayoutEffect, useRef } from 'react'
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
  /** Where the pages glide by themselves: what they pass on the way is not selected. */
  const goal = useRef<number>(undefined)

  useLayoutEffect(() => {
    const before = last.current
    last.current = { selected, index }
    const element = pager.current
    if (!element || (before.selected === selected && before.index === index)) return
    if (pageOf(element) === index) return
    const isNeighbour = before.selected !== selected && Math.abs(before.index - index) === 1
    const glides = isNeighbour && !reducedMotion()
    goal.current = index
    element.scrollTo({
      left: index * element.clientWidth,
      behavior: glides ? 'smooth' : 'instant',
    })
  }, [selected, index])

  const follow = () => {
    const page = pager.current ? pageOf(pager.current) : undefined
    if (page === undefined) return
    if (goal.current !== undefined && goal.current !== page) return
    goal.current = undefined
    const tab = tabs[page]
    if (tab && tab.id !== selected) onSelect(tab.id)
  }
  const takeOver = () => {
    goal.current = undefined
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

/** Undefined between two pages. */
function pageOf({ scrollLeft, clientWidth }: HTMLElement): number | undefined {
  const page = Math.round(scrollLeft / clientWidth)
  return Math.abs(scrollLeft - page * clientWidth) <= 1 ? page : undefined
}
