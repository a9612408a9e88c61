/*
 * Builds a new world and fills it with sample content for a demo. People come first: they are
 * added to the world and kept in a map by username, and the conversations and moments find their
 * authors in that map. Friendships, a pending request and bulletins complete the picture. Dates
 * count back from the moment of the call, so the content has the same age whenever a world is
 * made.
 */
import { randomUUID } from 'node:crypto'
import type { User } from '../world/Users'
import { World } from '../world/World'
import { demoAccounts } from './accounts'
import { addConversation } from './addConversation'
import { addPortrait } from './addPortrait'
import { conversations } from './conversations'

export function createDemoWorld(): World {
  const world = new World()
  const people = new Map(
    demoAccounts.map((account) => [account.username, addPerson(world, account)]),
  )
  for (const a of people.values()) {
    // Befriends each pair from both sides, so three people make six calls.
    for (const b of people.values()) if (a !== b) world.contacts.befriend(a.uuid, b.uuid)
  }
  for (const conversation of conversations) addConversation(world, people, conversation)
  // Comes after the loop above and leaves Frank out of `people`, so he is nobody's friend yet and
  // his request stays open. The `!` needs an account named `alice`.
  askForAlicesFriendship(world, people.get('alice')!)
  publishBulletins(world)
  postMoments(world, people)
  return world
}

function addPerson(world: World, account: (typeof demoAccounts)[number]): User {
  // Takes `note` and `look` out, so that they don't end up on the user. `profile` is spread last
  // and wins where both have a field.
  const { note, look, profile, ...given } = account
  const user = world.users.add({ ...given, ...profile, createdAt: daysAgo(400) })
  addPortrait(world, user)
  return user
}

function askForAlicesFriendship({ users, contacts }: World, alice: User) {
  const frank = users.add({ username: 'frank', nickname: 'Frank Weber', password: randomUUID() })
  const message = 'We met at the hut last week, I still have your map!'
  contacts.request({ fromId: frank.uuid, toId: alice.uuid, message })
}

const daysAgo = (days: number) => new Date(Date.now() - days * 24 * 3600_000)

function publishBulletins({ bulletins }: World) {
  bulletins.publish({
    title: '欢迎使用 Brindo',
    summary: '从这里开始',
    content: '添加好友，创建群组，开始聊天吧。',
    createdAt: daysAgo(12),
  })
  bulletins.publish({
    title: '系统维护通知',
    summary: '周日凌晨 2:00 至 3:00',
    content: '周日凌晨 2:00 至 3:00 进行系统维护，期间消息可能会延迟送达。',
    createdAt: daysAgo(1),
  })
  bulletins.banner = { enabled: true, text: '周日凌晨 2:00 至 3:00 系统维护', url: '' }
}

function postMoments({ moments }: World, people: Map<string, User>) {
  // An unknown username throws here, as there is no user to take `uuid` from. Without media
  // `contentType` is 1; Bob's three photos make it 2.
  const post = (username: string, content: string, days: number, mediaUrls: string[] = []) =>
    moments.post({
      userId: people.get(username)!.uuid,
      content,
      contentType: mediaUrls.length > 0 ? 2 : 1,
      mediaUrls,
      createdAt: daysAgo(days),
    })
  post('carol', '今天學生第一次完整彈完一首曲子，我比他還激動 🎹', 2)
  post('bob', 'Finished the walnut table. It wobbles a little, so do I.', 4)
  const photos = [0, 1, 2].map((photo) => `/uploads/images/photo${photo}.png`)
  post('bob', 'Three evenings on the ridge.', 6, photos)
  post('dave', '山顶的风很大，但是值得。', 9)
}
