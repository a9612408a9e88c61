import { ChatType } from '../world/Chat'
import { MessageType } from '../world/Message'
import { postMessage } from '../world/postMessage'
import { World } from '../world/World'
import { demoAccounts } from './accounts'

export function createDemoWorld(): World {
  const world = new World()
  const [alice, bob] = demoAccounts.map(({ note, ...account }) => world.users.add(account))
  const chat = world.chats.add({ type: ChatType.private })
  for (const user of [alice!, bob!]) world.chats.join(chat, user.uuid)
  const text = 'Shall we meet at seven?'
  postMessage(world, chat, { senderId: bob!.uuid, type: MessageType.text, content: { text } })
  return world
}
