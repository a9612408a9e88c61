import { randomUUID } from 'node:crypto'
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { MessageType } from '../world/Message'
import { existingMessage, membership } from './membership'

export const transcriptionRoutes: Routes = {
  'POST /message/voice/transcribe': transcribeMessage,
  'POST /message/voice/transcribe/draft': transcribeDraft,
  'POST /message/voice/transcribe/status': showDraft,
}

/** Nobody listens: every recording says this. */
const transcript = '好的，我们晚上七点见。'

/** The work is done by the time that the client asks again. */
function transcribeMessage({ world, user, body }: SignedInCall) {
  const { chat } = membership(world, body.text('chat_id'), user)
  const message = existingMessage(chat, body.text('msg_id'))
  if (message.type !== MessageType.voice) throw new Refusal(400, '参数错误')
  return body.optionalFlag('poll') ? { transcript, pending: false } : { pending: true }
}

function transcribeDraft({ world, user, file }: SignedInCall) {
  if (!file) throw new Refusal(400, '参数错误')
  if (file.bytes.length > 5 * 1024 * 1024) throw new Refusal(413, '文件过大')
  const draftId = randomUUID()
  world.voiceDrafts.set(draftId, user.uuid)
  return { draft_id: draftId, pending: true }
}

function showDraft({ world, user, body }: SignedInCall) {
  if (world.voiceDrafts.get(body.text('draft_id')) !== user.uuid)
    throw new Refusal(404, '录音不存在')
  return { transcript, pending: false }
}
