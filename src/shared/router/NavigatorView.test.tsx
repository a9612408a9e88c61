import { useLayoutEffect } from 'react'
import { createRoot } from 'react-dom/client'
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { NavigatorView } from './NavigatorView'
import { StackNavigator } from './StackNavigator'

let navigator: StackNavigator
let view: HTMLElement

beforeEach(() => {
  navigator = new StackNavigator()
  view = document.createElement('div')
  view.style.cssText = 'position: fixed; inset: 0'
  document.body.replaceChildren(view)
  const root = createRoot(view)
  root.render(<NavigatorView navigator={navigator} />)
  onTestFinished(() => root.unmount())
})

test('a page that comes back has the focus where it was', async () => {
  const open = () => void navigator.push(<p>Photo</p>)
  const first = (
    <>
      <button type="button">Close</button>
      <button type="button" onClick={open}>
        Open
      </button>
    </>
  )
  navigator.setPages([{ page: first }])
  await page.getByText('Open').click()
  await expect.element(page.getByText('Photo')).toBeVisible()
  await expect.poll(() => document.activeElement).toBe(document.body)
  navigator.pop()
  await expect.element(page.getByText('Open')).toHaveFocus()
})

test('a field that is focused while its page slides in moves no other page', async () => {
  navigator.setPages([{ page: <p>Chats</p> }])
  await expect.element(page.getByText('Chats')).toBeVisible()
  // biome-ignore lint/a11y/noAutofocus: as a page for searching has it
  void navigator.push(<input aria-label="Search" autoFocus />)
  await expect.element(page.getByLabelText('Search')).toHaveFocus()
  expect(view.firstElementChild?.scrollLeft).toBe(0)
})

function SlowPage({ onDrawn }: { onDrawn: () => void }) {
  const end = performance.now() + 200
  while (performance.now() < end);
  useLayoutEffect(onDrawn, [onDrawn])
  return <p>Photos</p>
}

test('a page that takes long to draw slides in whole', async () => {
  const moments = { drawn: 0, shown: 0 }
  const onDrawn = () => {
    moments.drawn = performance.now()
  }
  navigator.setPages([{ page: <p>Chats</p> }])
  await expect.element(page.getByText('Chats')).toBeVisible()
  navigator.subscribe(() => {
    if (navigator.pages().at(-1)?.phase === 'shown') moments.shown = performance.now()
  })
  void navigator.push(<SlowPage onDrawn={onDrawn} />, { transition: 'thread' })
  await expect.poll(() => moments.shown).toBeGreaterThan(0)
  expect(moments.shown - moments.drawn).toBeGreaterThanOrEqual(150)
})
