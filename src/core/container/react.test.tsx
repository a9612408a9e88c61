import { createRoot } from 'react-dom/client'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createContainer } from './Container'
import { stateProvider } from './provider'
import { ContainerScope, useNotifier, useWatch } from './react'

const inbox = stateProvider(() => ({ unread: 1, draft: '' }))
const drawn = { count: 0, list: 0, caller: 0 }

function Count() {
  drawn.count++
  return <b>{useWatch(inbox, ({ unread }) => unread)}</b>
}

function List() {
  drawn.list++
  // A selection that is a new object each time must not draw for ever.
  return <i>{useWatch(inbox, ({ draft }) => [draft]).join()}</i>
}

function Caller() {
  drawn.caller++
  const holder = useNotifier(inbox)
  return (
    <button type="button" onClick={() => holder.set({ ...holder.state, unread: 5 })}>
      Read
    </button>
  )
}

test('a view is drawn again only when what it selected changes', async () => {
  const host = document.createElement('div')
  document.body.replaceChildren(host)
  const root = createRoot(host)
  onTestFinished(() => root.unmount())
  const container = createContainer()
  root.render(
    <ContainerScope container={container}>
      <Count />
      <List />
      <Caller />
    </ContainerScope>,
  )
  await vi.waitFor(() => expect(host.textContent).toBe('1Read'))

  const holder = container.notifier(inbox)
  holder.set({ unread: 1, draft: 'Hi' })
  await vi.waitFor(() => expect(host.textContent).toBe('1HiRead'))
  expect(drawn).toEqual({ count: 1, list: 2, caller: 1 })

  host.querySelector('button')?.click()
  await vi.waitFor(() => expect(host.textContent).toBe('5HiRead'))
  expect(drawn).toMatchObject({ count: 2, caller: 1 })
})
