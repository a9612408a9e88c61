/*
 * Sends red packets into a chat, shows them and lets members of that chat claim shares. The amount
 * is split when the packet is made; a claim then takes the first share left and notes it under the
 * claimer's uuid. Amounts are whole cents inside and are divided by 100 in the answers.
 */
import { randomUUID } from 'node:crypto'
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { ChatType } from '../world/Chat'
import { MessageType } from '../world/Message'
import { type RedPacket, shareOut, sharesLeft } from '../world/Payments'
import { postMessage } from '../world/postMessage'
import { postSystemText } from '../world/postSystemText'
import { existingChat, membership } from './membership'
import { centsIn, refusePausedPayments } from './wallet'

export const redPacketRoutes: Routes = {
  'POST /wallet/v2/red-packet/send': sendRedPacket,
  'GET /wallet/red-packet/:packet': (call) => redPacketView(call, existingPacket(call)),
  'POST /wallet/v2/red-packet/:packet/claim': claim,
}

const DAY_MS = 24 * 3_600_000

function sendRedPacket(call: SignedInCall) {
  const { world, user, body } = call
  refusePausedPayments(call)
  const { chat } = membership(world, body.text('chat_id'), user)
  const amount = centsIn(body, 'total_amount')
  const count = body.integer('total_count')
  // Anything but `lucky` counts as `normal`, so an unknown type is not refused.
  const type = body.text('type') === 'lucky' ? 'lucky' : 'normal'
  // There must be at least one cent for each share: 4 cents for 4 people pass, 3 cents for 4 are
  // refused.
  if (count < 1 || count > 200 || amount < count) throw new Refusal(400, '请输入有效金额')
  const debit = {
    type: 'red_packet_send',
    requestId: body.text('request_id'),
    pin: body.text('pay_password'),
    amount,
  }
  // The packet is made, stored and announced inside the callback, not before the debit. If the
  // debit throws without calling it, there is neither a packet nor a message.
  const packet = world.wallets.debit(user.uuid, debit, () => {
    const made: RedPacket = {
      id: randomUUID(),
      senderId: user.uuid,
      chatId: chat.id,
      type,
      message: body.optionalText('message') ?? '',
      totalAmount: amount,
      shares: shareOut(amount, count, type),
      claims: new Map(),
      createdAt: new Date(),
      expiresAt: new Date(Date.now() + DAY_MS),
      isRefunded: false,
    }
    // Stored before the message goes out, so that the id in the message can already be looked up.
    world.payments.redPackets.set(made.id, made)
    // This text is the sender's view at the moment of sending, with nothing claimed yet. Claims do
    // not rewrite it; the GET route gives the present state.
    const text = JSON.stringify(redPacketView(call, made))
    postMessage(world, chat, {
      senderId: user.uuid,
      type: MessageType.redPacket,
      content: { text },
    })
    return made
  })
  return redPacketView(call, packet)
}

function existingPacket({ world, user, params }: SignedInCall): RedPacket {
  const packet = world.payments.redPackets.get(params.packet!)
  if (!packet) throw new Refusal(404, '红包不存在')
  membership(world, packet.chatId, user)
  // Comes before the packet is handed on, because both `claim` and `redPacketView` go by
  // `isRefunded`.
  world.payments.returnExpired()
  return packet
}

function claim(call: SignedInCall) {
  const { world, user } = call
  const packet = existingPacket(call)
  const chat = existingChat(world, packet.chatId)
  if (packet.claims.has(user.uuid)) throw new Refusal(400, '您已领取过该红包')
  if (packet.isRefunded) throw new Refusal(400, '红包已过期')
  // With no shares left the list is empty and `share` is undefined.
  const [share] = sharesLeft(packet)
  if (share === undefined) throw new Refusal(400, '红包已被领完')
  // The sender is barred in a private chat alone; in a group they may take a share of their own
  // packet.
  if (chat.type === ChatType.private && packet.senderId === user.uuid) {
    throw new Refusal(400, '不能领取自己的红包')
  }
  // Nothing between the checks above and this line awaits, so two requests cannot both take the
  // same share.
  packet.claims.set(user.uuid, share)
  world.wallets.credit(user.uuid, share, { type: 'red_packet_receive' })
  postSystemText(world, chat, {
    type: 'red_packet_claimed',
    red_packet_id: packet.id,
    claimer_id: user.uuid,
    claimer_name: user.nickname,
    sender_id: packet.senderId,
    sender_name: world.users.get(packet.senderId)?.nickname,
  })
  return { amount: share / 100 }
}

/** With what the asking user got of it. */
function redPacketView({ world, user }: SignedInCall, packet: RedPacket) {
  const sender = world.users.get(packet.senderId)
  const rest = sharesLeft(packet)
  const claimed = packet.claims.get(user.uuid)
  // If shares of 150 and 250 cents are left, `remaining_amount` is 4 and `remaining_count` is 2. A
  // refunded packet is `expired` even when shares are left, as that test comes first.
  return {
    id: packet.id,
    sender_id: packet.senderId,
    sender_name: sender?.nickname ?? '',
    sender_avatar: sender?.avatar ?? null,
    chat_id: packet.chatId,
    type: packet.type,
    total_amount: packet.totalAmount / 100,
    total_count: packet.shares.length,
    remaining_amount: rest.reduce((sum, share) => sum + share, 0) / 100,
    remaining_count: rest.length,
    message: packet.message,
    status: packet.isRefunded ? 'expired' : rest.length > 0 ? 'active' : 'finished',
    is_claimed: claimed !== undefined,
    claimed_amount: claimed === undefined ? null : claimed / 100,
    expired_at: packet.expiresAt.toISOString(),
    created_at: packet.createdAt.toISOString(),
  }
}
