import type { SignedInCall } from '../http/Call'
import { RawReply } from '../http/RawReply'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { InboxItem, InboxName } from '../world/Inboxes'

export const fileAssistantRoutes: Routes = {
  ...inboxRoutes('file-assistant'),
  ...inboxRoutes('self-chat'),
  // The files of both lie here.
  'GET /chat/file-assistant/:item/file': downloadFile,
}

function inboxRoutes(inbox: InboxName): Routes {
  return {
    [`GET /chat/${inbox}`]: (call) => listItems(call, inbox),
    [`GET /chat/${inbox}/summary`]: (call) => summary(call, inbox),
    [`POST /chat/${inbox}`]: (call) => addItem(call, inbox),
    [`POST /chat/${inbox}/read`]: (call) => markRead(call, inbox),
    [`DELETE /chat/${inbox}/:item`]: (call) => deleteItem(call, inbox),
  }
}

const PAGE = 30
const requestIdForm = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i

function listItems({ world, user, query }: SignedInCall, inbox: InboxName) {
  const before = query.integer('before', Number.MAX_SAFE_INTEGER)
  const items = world.inboxes.itemsOf({ owner: user.uuid, inbox }).filter(({ id }) => id < before)
  return { items: items.slice(0, PAGE).map(itemView), more: items.length > PAGE }
}

function summary({ world, user, session }: SignedInCall, inbox: InboxName) {
  const place = { owner: user.uuid, inbox }
  const items = world.inboxes.itemsOf(place)
  const readId = world.inboxes.readId(place, session.device.id)
  const isMine = ({ deviceId }: InboxItem) => deviceId === session.device.id
  const [latest] = items
  return {
    latest: latest ? { ...itemView(latest), mine: isMine(latest) } : null,
    unread_count: items.filter((item) => item.id > readId && !isMine(item)).length,
    read_id: readId,
  }
}

function addItem({ world, user, session, body, file }: SignedInCall, inbox: InboxName) {
  const requestId = body.text('request_id')
  const text = body.optionalText('text')?.trim()
  const isWhole = file ? file.name.trim() !== '' : text
  if (!requestIdForm.test(requestId) || text === undefined || !isWhole) {
    throw new Refusal(400, '参数错误')
  }
  const place = { owner: user.uuid, inbox }
  const [id, deviceId] = [world.nextNumber(), session.device.id]
  world.inboxes.add(place, { id, requestId, deviceId, createdAt: new Date(), text, file })
  tellDevices({ world, user })
}

function markRead(call: SignedInCall, inbox: InboxName) {
  const { world, user, session, body } = call
  const id = body.integer('id')
  const place = { owner: user.uuid, inbox }
  if (!world.inboxes.itemsOf(place).some((item) => item.id === id)) throw notThere()
  world.inboxes.markRead(place, session.device.id, id)
  tellDevices(call)
  return summary(call, inbox)
}

function deleteItem(call: SignedInCall, inbox: InboxName) {
  const { world, user, params } = call
  if (!world.inboxes.remove({ owner: user.uuid, inbox }, Number(params.item))) throw notThere()
  tellDevices(call)
}

function downloadFile({ world, user, params }: SignedInCall) {
  const file = world.inboxes.fileOf(user.uuid, Number(params.item))
  if (!file) throw notThere()
  return new RawReply(200, { 'Content-Type': 'application/octet-stream' }, file.bytes)
}

const itemView = ({ id, requestId, createdAt, text, file }: InboxItem) => ({
  id,
  name: file?.name ?? '',
  text,
  size: file?.bytes.length ?? 0,
  created_at: createdAt.toISOString(),
  request_id: requestId,
})

const tellDevices = ({ world, user }: Pick<SignedInCall, 'world' | 'user'>) =>
  world.sockets.send([user.uuid], { type: 'file_assistant_changed' })

const notThere = () => new Refusal(404, '文件不存在')
