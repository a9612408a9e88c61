import { type FormEvent, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { Button } from './Button'

function Form({ onSend }: { onSend: () => void }) {
  const [isSending, setIsSending] = useState(false)
  const send = (event: FormEvent) => {
    event.preventDefault()
    setIsSending(true)
    onSend()
  }
  return (
    <form onSubmit={send}>
      <Button type="submit" busy={isSending}>
        Send
      </Button>
    </form>
  )
}

test('a button that works keeps its name and the focus, and is not pressed twice', async () => {
  const sent = vi.fn()
  showPage(createContainer(), <Form onSend={sent} />)
  const button = page.getByRole('button', { name: 'Send' })
  await button.click()
  await expect.element(button).toHaveAttribute('aria-busy', 'true')
  await userEvent.keyboard('{Enter}')
  await expect.element(button).toHaveFocus()
  expect(sent).toHaveBeenCalledOnce()
})
