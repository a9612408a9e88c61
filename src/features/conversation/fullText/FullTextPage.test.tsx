import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer, override } from '@/core/container/Container'
import { MessageListNotifier } from '@/domain/messages/MessageListNotifier'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { FakeConversation, recalled } from '@/testing/FakeConversation'
import { showPage } from '@/testing/startClient'
import { FullTextPage } from './FullTextPage'

test('of a very long text only what is near the view is drawn, until it is recalled', async () => {
  const server = new FakeConversation()
  const stored = server.write('ben', 'word '.repeat(100_000))
  const messages = new MessageListNotifier(server.partsFor('ann'))
  await messages.initialize()
  showPage(createContainer([override(messageListProvider(server.chatId), messages)]), <main />)

  const closed = rootNavigator.push(<FullTextPage message={messages.state[0]!} fontSize={14} />)
  await expect.element(page.getByText('word word').first()).toBeVisible()
  expect(document.body.textContent.length).toBeLessThan(50_000)

  server.dispatch({ chat_id: server.chatId, msg_id: stored.msg_id, ...recalled(stored) })
  await closed
})
