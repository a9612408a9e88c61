import { type FormEvent, useState } from 'react'
import { Notifier } from '../../../core/container/Notifier'
import { notifierFamily } from '../../../core/container/provider'
import { useNotifier, useWatch } from '../../../core/container/react'
import type { ApiClient } from '../../../core/services/api/ApiClient'
import { apiClientProvider } from '../../../core/services/api/apiClientProvider'
import { webSocketServiceProvider } from '../../../core/services/socket/webSocketServiceProvider'
import { Fields, readEach } from '../../../core/utils/json'
import { Button } from '../../../shared/widgets/Button'
import { Page } from '../../../shared/widgets/Page'
import { TextField } from '../../../shared/widgets/TextField'

interface Row {
  id: string
  text: string
}

const rowOf = (json: Fields): Row => ({
  id: json.text('msg_id', ''),
  text: json.object('content')?.text('text', '') ?? '',
})

class Messages extends Notifier<readonly Row[]> {
  constructor(
    private readonly api: ApiClient,
    private readonly chatId: string,
  ) {
    super([])
    void this.load()
  }

  async load(): Promise<void> {
    const query = { chat_id: this.chatId, limit: 30 }
    const read = (data: unknown) => readEach(data as unknown[], rowOf)
    const { data } = await this.api.get('/message/list', { query, read })
    if (data) this.publish(data)
  }

  add(row: Row): void {
    if (!this.state.some(({ id }) => id === row.id)) this.publish([row, ...this.state])
  }

  async send(text: string): Promise<void> {
    const body = { chat_id: this.chatId, type: 1, msg_id: crypto.randomUUID(), content: { text } }
    const { data } = await this.api.post('/message/send', body, {
      read: (sent) => rowOf(Fields.of(sent)),
    })
    if (data) this.add(data)
  }
}

const messagesProvider = notifierFamily(
  (ref, chatId: string) => {
    const messages = new Messages(ref.read(apiClientProvider), chatId)
    const socket = ref.notifier(webSocketServiceProvider)
    const handle = socket.registerHandler('new_message', (frame) => {
      const message = Fields.of(frame.message)
      if (message.text('chat_id') === chatId) messages.add(rowOf(message))
    })
    ref.onDispose(() => socket.unregisterHandler(handle))
    return messages
  },
  { releaseAfter: 30_000 },
)

export function ChatDetailPage({ chatId, name }: { chatId: string; name: string }) {
  const rows = useWatch(messagesProvider(chatId))
  const messages = useNotifier(messagesProvider(chatId))
  const [draft, setDraft] = useState('')
  const send = (event: FormEvent) => {
    event.preventDefault()
    void messages.send(draft)
    setDraft('')
  }
  const composer = (
    <form onSubmit={send} style={{ display: 'flex', gap: 8 }}>
      <TextField value={draft} onChange={setDraft} aria-label="消息" />
      <Button type="submit">发送</Button>
    </form>
  )
  return (
    <Page title={name} footer={composer}>
      {rows.toReversed().map(({ id, text }) => (
        <p key={id} style={{ padding: '8px 16px' }}>
          {text}
        </p>
      ))}
    </Page>
  )
}
