import { randomUUID } from 'node:crypto'
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { peerOf } from '../world/Chat'
import { MessageType } from '../world/Message'
import type { Transfer } from '../world/Payments'
import { postMessage } from '../world/postMessage'
import { postSystemText } from '../world/postSystemText'
import { existingChat, membership } from './membership'
import { centsIn, refusePausedPayments } from './wallet'

export const transferRoutes: Routes = {
  'POST /wallet/v2/transfer/send': send,
  'GET /wallet/transfer/:transfer': (call) => transferView(call, existingTransfer(call)),
  'POST /wallet/v2/transfer/:transfer/accept': accept,
  'POST /wallet/v2/transfer/:transfer/reject': reject,
}

const DAY_MS = 24 * 3_600_000

function send(call: SignedInCall) {
  const { world, user, body } = call
  refusePausedPayments(call)
  const { chat } = membership(world, body.text('chat_id'), user)
  const receiver = world.users.find(body.text('receiver_id'))
  if (!receiver || peerOf(chat, user.uuid) !== receiver.uuid) throw new Refusal(400, '收款人无效')
  const debit = {
    type: 'transfer_out',
    requestId: body.text('request_id'),
    pin: body.text('pay_password'),
    amount: centsIn(body, 'amount'),
    remark: body.optionalText('remark'),
  }
  const transfer = world.wallets.debit(user.uuid, debit, () => {
    const made: Transfer = {
      id: randomUUID(),
      senderId: user.uuid,
      receiverId: receiver.uuid,
      chatId: chat.id,
      amount: debit.amount,
      remark: debit.remark,
      status: 'pending',
      createdAt: new Date(),
      expiresAt: new Date(Date.now() + DAY_MS),
    }
    world.payments.transfers.set(made.id, made)
    const text = JSON.stringify(transferView(call, made))
    postMessage(world, chat, { senderId: user.uuid, type: MessageType.transfer, content: { text } })
    return made
  })
  return transferView(call, transfer)
}

/** Only its two people see it. */
function existingTransfer({ world, user, params }: SignedInCall): Transfer {
  const transfer = world.payments.transfers.get(params.transfer!)
  if (!transfer || ![transfer.senderId, transfer.receiverId].includes(user.uuid)) {
    throw new Refusal(404, '转账不存在')
  }
  world.payments.returnExpired()
  return transfer
}

function pendingTransfer(call: SignedInCall): Transfer {
  const transfer = existingTransfer(call)
  if (transfer.receiverId !== call.user.uuid) throw new Refusal(403, '没有操作权限')
  if (transfer.status !== 'pending') throw new Refusal(400, '转账已处理')
  return transfer
}

function accept(call: SignedInCall) {
  const transfer = pendingTransfer(call)
  transfer.status = 'accepted'
  call.world.wallets.credit(transfer.receiverId, transfer.amount, {
    type: 'transfer_in',
    remark: transfer.remark,
  })
  tell(call, transfer, {
    type: 'transfer_accepted',
    transfer_id: transfer.id,
    receiver_name: call.user.nickname,
  })
}

function reject(call: SignedInCall) {
  const transfer = pendingTransfer(call)
  transfer.status = 'rejected'
  call.world.wallets.credit(transfer.senderId, transfer.amount, { type: 'refund' })
  tell(call, transfer, '已退款')
}

const tell = (
  { world }: SignedInCall,
  transfer: Transfer,
  line: Parameters<typeof postSystemText>[2],
) => postSystemText(world, existingChat(world, transfer.chatId), line)

function transferView({ world }: SignedInCall, transfer: Transfer) {
  const sender = world.users.get(transfer.senderId)
  const receiver = world.users.get(transfer.receiverId)
  return {
    id: transfer.id,
    sender_id: transfer.senderId,
    sender_name: sender?.nickname ?? '',
    sender_avatar: sender?.avatar ?? null,
    receiver_id: transfer.receiverId,
    receiver_name: receiver?.nickname ?? '',
    receiver_avatar: receiver?.avatar ?? null,
    amount: transfer.amount / 100,
    remark: transfer.remark ?? null,
    status: transfer.status,
    expired_at: transfer.expiresAt.toISOString(),
    created_at: transfer.createdAt.toISOString(),
  }
}
