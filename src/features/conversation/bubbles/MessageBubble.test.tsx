import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { languageProvider } from '@/core/i18n/languageProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageRow } from '@/testing/messageRow'
import { showPage } from '@/testing/startClient'
import { MessageBubble, type MessageBubbleProps } from './MessageBubble'

const container = createContainer()
beforeEach(() => container.notifier(languageProvider).setLanguage(AppLanguage.en))

const usual = {
  interactive: true,
  isFirstInGroup: true,
  isLastInGroup: true,
  showSenderName: false,
  outgoingColor: '#8de0c7',
  incomingColor: '#ffffff',
  isGroup: false,
  canOpenProfile: true,
  fontSize: 14,
  isSelfChat: false,
}

function show(message: Partial<MessageItem>, props: Partial<MessageBubbleProps> = {}): void {
  const row = messageRow({ seq: 1, senderName: 'Ben', content: 'Hello', ...message })
  showPage(
    container,
    <main>
      <MessageBubble {...usual} {...props} message={row} />
    </main>,
  )
}

const mine = { isMe: true } as const
const reaction = (emoji: string) => ({ emoji, userId: '', userName: '', createdAt: new Date() })

test.each<[string, Partial<MessageItem>, Partial<MessageBubbleProps>, RegExp, string]>([
  ['a text', {}, {}, /^Hello\d\d:\d\d$/, ''],
  ['an edited one', { isEdited: true }, {}, /^HelloEdited\d\d:\d\d$/, ''],
  ['in a group', {}, { showSenderName: true, isGroup: true }, /^BenHello/, ''],
  [
    'inside a run in a channel',
    {},
    { showSenderName: true, isFirstInGroup: false },
    /^Hello\d\d:\d\d$/,
    '',
  ],
  ['a covered one', { burnAfterRead: true, burnLocked: true }, {}, /^Burn After.* 10 seconds/, ''],
  ['a burning one', { burnAfterRead: true, burnCountdownSeconds: 7 }, {}, /Deletes in 7s$/, ''],
  ['a red packet', { type: 'redPacket', content: '{"id":1}' }, {}, /^\[Red packet\]\d/, ''],
  ['reactions', { reactions: ['👍🏽', '👍🏽', '🦊'].map(reaction) }, {}, /👍🏽2🦊$/, ''],
  [
    'a quoted red packet',
    { replyTo: { msgId: '', senderName: 'Ann', content: '{"total_amount":1}' } },
    {},
    /^Ann\[Red packet\]Hello/,
    '',
  ],
  ['an own message', { ...mine, status: 'read' }, {}, /^Hello/, 'Read'],
  ['one in the chat with myself', { ...mine, status: 'read' }, { isSelfChat: true }, /^Hello/, ''],
  [
    'one that failed there',
    { ...mine, status: 'failed' },
    { isSelfChat: true },
    /^Hello/,
    'Not sent',
  ],
  [
    'one that can be sent again',
    { ...mine, status: 'failed', type: 'video', content: '', videoFailure: 'Too large' },
    { onResend: () => {} },
    /Too large · Resend$/,
    'Not sent',
  ],
  ['so can a text', { ...mine, status: 'failed' }, { onResend: () => {} }, /Resend$/, 'Not sent'],
])('%s', async (_, message, props, words, status) => {
  show(message, props)
  await expect.poll(wordsInPage).toMatch(words)
  const icons = page.getByRole('img').elements()
  expect(icons.map(({ ariaLabel }) => ariaLabel ?? '').join('')).toBe(status)
})

test('the own picture looks the same before the server has the message', async () => {
  show({ ...mine, status: 'sending', senderName: 'Me' }, { ownName: 'Ann' })
  await expect.element(page.getByRole('button', { name: 'Ann' })).toHaveTextContent('A')
})

/** Without those of the sender's picture. */
const wordsInPage = () => document.querySelector('main > div > div')?.textContent ?? ''
