import { standInAt } from '../server/testing/standIn'
import { address } from './browser'
import { newPerson } from './newPerson'

/** Alice and Bob, each on a phone of their own, with their conversation open. Alice has said hello. */
export async function openTalk() {
  const [{ phone: alice, user }, { phone: bob, user: friend }] = await Promise.all([
    newPerson('Alice'),
    newPerson('Bob'),
  ])
  const standIn = standInAt(address())
  const chat = await standIn.openChat({ members: [user, friend] })
  await standIn.as(user).say(chat, 'Hello')
  await alice.getByRole('button', { name: 'Bob' }).click()
  await bob.getByRole('button', { name: 'Alice' }).click()
  const arrived = [alice, bob].map((phone) =>
    phone.getByRole('log', { name: '消息' }).getByText('Hello').waitFor(),
  )
  await Promise.all(arrived)
  return { alice, bob, user, friend, chat, standIn }
}
