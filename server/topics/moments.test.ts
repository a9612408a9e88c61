/*
 * Checks over HTTP that the limits on a moment also hold for people who once commented on it and
 * for files somebody else uploaded. One server, started before the tests, serves both of them.
 * Each test makes its own new users, so neither leans on what the other left behind.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startStandInServer } from '../start'
import { standInAt, type TestUser } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())

interface List {
  list: { id: number; name?: string }[]
}
const newPeople = (count: number) =>
  Promise.all(Array.from({ length: count }, () => standIn.newUser()))
/**
 * The given fields are spread last, so a test can replace the defaults.
 */
const publish = (user: TestUser, moment: object) =>
  standIn
    .as(user)
    .post<{ id: number }>('/moment/publish', { content_type: 1, visibility: 1, ...moment })

test('who may no longer see a moment hears nothing more of it', async () => {
  const [ann, ben, eve] = (await newPeople(3)) as [TestUser, TestUser, TestUser]
  const { id } = await publish(ann, { content: 'My secret' })
  await standIn.as(ben).post(`/moment/${id}/comment`, { content: 'Oh!' })
  await standIn.as(eve).post(`/moment/${id}/comment`, { content: 'Hm' })
  const answers = () => standIn.as(ben).get<List>('/moment/my/comments')
  // Ben's own comment is not counted, so the one entry is Eve's later one.
  expect((await answers()).list).toHaveLength(1)
  await standIn.as(ann).put(`/moment/${id}`, { visibility: 4 })
  expect((await answers()).list).toEqual([])
})

test("nobody gets at another one's picture by publishing its address", async () => {
  const [ann, eve] = (await newPeople(2)) as [TestUser, TestUser]
  const form = new FormData()
  form.append('file', new File(['0123'], 'cat.jpg', { type: 'image/jpeg' }))
  const headers = { Authorization: `Bearer ${ann.token}` }
  const upload = { method: 'POST', headers, body: form }
  const { data } = await (await fetch(`${server.url}/api/v1/upload/image`, upload)).json()
  // The address is tried as a medium and as a thumbnail. The content is filled in, so the refusal
  // does not come from the check for empty moments.
  for (const stolen of [{ media_urls: [data.url] }, { video_thumbnail: data.url }]) {
    await expect(publish(eve, { content: 'Mine', media_urls: [], ...stolen })).rejects.toThrow()
  }
  const stranger = { headers: { Authorization: `Bearer ${eve.token}` } }
  expect((await fetch(server.url + data.url, stranger)).status).toBe(403)
})
