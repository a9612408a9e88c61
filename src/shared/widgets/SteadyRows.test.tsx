import { useRef } from 'react'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { stateProvider } from '@/core/container/provider'
import { useWatch } from '@/core/container/react'
import { showPage } from '@/testing/startClient'
import { SteadyRows } from './SteadyRows'

const all = Array.from({ length: 50 }, (_, id) => ({ id }))
const rowsProvider = stateProvider(() => all)

function List() {
  const rows = useWatch(rowsProvider)
  const scroller = useRef<HTMLDivElement>(null)
  return (
    <div ref={scroller} role="log" style={{ height: 400, overflow: 'auto' }}>
      <SteadyRows rows={rows} scroller={scroller}>
        {({ id }) => (
          <div key={id} style={{ height: 60 }}>
            Row {id}
          </div>
        )}
      </SteadyRows>
    </div>
  )
}

const without = (...gone: number[]) => all.filter(({ id }) => !gone.includes(id))

test.each([
  { what: 'one comes at the top', rows: [{ id: 99 }, ...all], moved: 0 },
  { what: 'one above goes', rows: without(3), moved: 0 },
  { what: 'one before it in view goes', rows: without(21), moved: -60 },
  { what: 'one above and one before it in view go', rows: without(3, 21), moved: -60 },
  { what: 'one above goes and one comes at the end', rows: [...without(3), { id: 99 }], moved: 0 },
])('a row in view is moved by $moved when $what', async ({ rows, moved }) => {
  const container = createContainer()
  showPage(container, <List />)
  const list = page.getByRole('log')
  await expect.element(list.getByText('Row 0')).toBeVisible()
  list.element().scrollTop = 1200
  const row = list.getByText('Row 22')
  await expect.element(row).toBeInViewport()
  const top = () => Math.round(row.element().getBoundingClientRect().top)
  const before = top()
  container.notifier(rowsProvider).set(rows)
  await expect.poll(() => list.element().scrollHeight).toBe(rows.length * 60)
  expect(top() - before).toBe(moved)
})
