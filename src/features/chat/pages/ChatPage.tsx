import { asyncProvider } from '../../../core/container/provider'
import { useWatch } from '../../../core/container/react'
import { useRouter } from '../../../core/router/appRouterProvider'
import { locationFor } from '../../../core/router/routeTable'
import { apiClientProvider } from '../../../core/services/api/apiClientProvider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import { Fields, readEach } from '../../../core/utils/json'
import { Button } from '../../../shared/widgets/Button'
import { Page } from '../../../shared/widgets/Page'

const rowsProvider = asyncProvider(async (ref) => {
  ref.watch(accountProvider)
  const query = { page: 1, page_size: 100, include_self: 1 }
  const read = (data: unknown) =>
    readEach(Fields.of(data).list('list') ?? [], (row) => ({
      id: row.anyText('chat_id', ''),
      name: row.text('name', ''),
    }))
  return (await ref.read(apiClientProvider).get('/chat/list', { query, read })).data ?? []
})

export function ChatPage() {
  const router = useRouter()
  const rows = useWatch(rowsProvider).value ?? []
  return (
    <Page leading="none" title="消息">
      {rows.map(({ id, name }) => (
        <Button
          key={id}
          look="text"
          wide
          onClick={() => void router.push(locationFor('chatDetail', { chatId: id }, { name }))}
        >
          {name}
        </Button>
      ))}
    </Page>
  )
}
