import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { reducedMotion } from '@/platform/display'
import styles from './TabPages.module.css'
import type { TabChoice } from './TabStrip'
import { type PanelTab, tabName } from './usePanelTabs'

interface Props extends TabChoice {
  /** Draws the page of a tab. */
  children: (tab: PanelTab) => ReactNode
}

/** One page for each tab, side by side; a swipe leads to the next. Only those near the selected one are drawn. */
export function TabPages({ tabs, selected, onSelect, children }: Props) {
  const pager = useRef<HTMLDivElement>(null)
  const index = tabs.findIndex(({ id }) => id === selected)
  const last = useRef({ selected, index })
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
      className={styles.pager}
      onScroll={follow}
      onPointerDown={takeOver}
      onWheel={takeOver}
    >
      {tabs.map((tab, at) => (
        <section
          key={tab.id}
          className={styles.page}
          aria-label={tabName(tab)}
          inert={at !== index}
        >
          {Math.abs(at - index) <= 1 && children(tab)}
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
