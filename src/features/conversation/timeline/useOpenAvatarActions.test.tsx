import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../../server/testing/standIn'
import { ConversationScope } from '../ConversationScope'
import { useOpenAvatarActions } from './useOpenAvatarActions'

function PersonButton({ user }: { user: TestUser }) {
  const open = useOpenAvatarActions()
  return (
    <button type="button" onClick={() => void open(user.uuid, user.nickname)}>
      {user.nickname}
    </button>
  )
}

/** A group that Olga owns, as this member sees it. */
async function openGroup(viewer: 'owner' | 'admin') {
  const [olga, adam, mia] = await Promise.all(
    ['Olga', 'Adam', 'Mia'].map((nickname) => standIn.newUser({ nickname })),
  )
  const members = [olga!, adam!, mia!]
  const chat = await standIn.openChat({ members, type: 'group', name: 'Hikers' })
  await standIn.as(olga!).put(`/chat/${chat}/members/${adam!.uuid}/role`, { role: 1 })
  const container = await signedInContainer(viewer === 'owner' ? olga! : adam!)
  container.listen(chatDetailProvider(chat), () => {})
  await container.notifier(chatDetailProvider(chat)).future
  showPage(
    container,
    <ConversationScope value={{ chatId: chat, name: 'Hikers', chatType: 'group' }}>
      {members.map((user) => (
        <PersonButton key={user.uuid} user={user} />
      ))}
    </ConversationScope>,
  )
  return { chat, mia: mia!, owner: standIn.as(olga!) }
}

const person = (name: string) => page.getByRole('button', { name, exact: true })

test('the owner silences a member, lets them speak again and removes them', async () => {
  const { chat, mia, owner } = await openGroup('owner')
  const status = () => owner.get(`/chat/${chat}/mute-status?user_id=${mia.uuid}`)

  await person('Mia').click()
  await person('禁言设置').click()
  await expect.element(person('解除禁言')).not.toBeInTheDocument()
  await person('永久禁言').click()
  await vi.waitFor(async () => expect(await status()).toMatchObject({ is_muted: true }))

  await person('Mia').click()
  await person('禁言设置').click()
  await person('解除禁言').click()
  await vi.waitFor(async () => expect(await status()).toMatchObject({ is_muted: false }))

  await person('Mia').click()
  await person('踢出群聊').click()
  await person('移除').click()
  await expect.element(page.getByText('已移除成员')).toBeVisible()
})

test('nobody moderates who stands as high as they do', async () => {
  await openGroup('admin')
  await person('Olga').click()
  await expect.element(person('@ TA')).toBeVisible()
  await expect.element(person('禁言设置')).not.toBeInTheDocument()
})
