import type { FocusEvent, KeyboardEvent } from 'react'
import { isTabbing } from '@/platform/isTabbing'

// To the keyboard, a timeline is one stop. Each row that it can reach holds an `article`: arrows lead
// from one to the next, Tab through what one of them holds and then out of the timeline. A button above
// the oldest row is reached like an article.

const STOPS = 'article, [data-before] button'
const STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 }
const CONTROLS = ':is(a[href], button, input, audio, video):not([tabindex="-1"], :disabled)'

/** Whoever comes in by the keyboard begins with the newest message in view; where none is, with the list. */
export function enterByKeyboard(event: FocusEvent<HTMLElement>): void {
  const { currentTarget: scroller, target, relatedTarget } = event
  if (scroller.contains(relatedTarget) || !isTabbing()) return
  if (!target.matches('article')) (articlesInView(scroller).at(-1) ?? scroller).focus()
}

export function walkByKeyboard(event: KeyboardEvent<HTMLElement>): void {
  const { currentTarget: scroller, key } = event
  const focused = event.target as HTMLElement
  const article = focused.closest<HTMLElement>(STOPS)
  const step = focused === article ? STEPS[key] : undefined
  const next =
    article &&
    (key === 'Tab'
      ? nextStop(article, focused, event.shiftKey ? -1 : 1)
      : step && nextArticle(scroller, article, step))
  if (next) {
    event.preventDefault()
    next.focus()
  } else if (key === 'Tab') {
    // From there the engine goes on to what stands before or after the timeline.
    const edge = event.shiftKey ? scroller : scroller.lastElementChild
    if (edge instanceof HTMLElement) edge.focus({ preventScroll: true })
  }
}

function nextStop(article: HTMLElement, focused: HTMLElement, step: number) {
  const stops = [article, ...article.querySelectorAll<HTMLElement>(CONTROLS)]
  return stops[stops.indexOf(focused) + step]
}

function nextArticle(scroller: HTMLElement, article: HTMLElement, step: number) {
  const seen = articlesInView(scroller)
  // The list may have been scrolled away from the one that has the focus.
  if (!seen.includes(article)) return seen.at(step > 0 ? 0 : -1)
  const all = [...scroller.querySelectorAll<HTMLElement>(STOPS)]
  return all[all.indexOf(article) + step]
}

function articlesInView(scroller: HTMLElement): readonly HTMLElement[] {
  const view = scroller.getBoundingClientRect()
  return [...scroller.querySelectorAll<HTMLElement>(STOPS)].filter((article) => {
    const { top, bottom } = article.getBoundingClientRect()
    return bottom > view.top && top < view.bottom
  })
}
