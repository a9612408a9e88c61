import { localized } from '@/core/i18n/localized'
import { anyText, isObject } from '@/core/utils/json'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { CallInfo, CallTarget, CallType } from '../CallInfo'
import { isCallUnderWay } from '../CallServiceState'
import { readCallId } from '../callId'
import { callTexts } from '../callTexts'
import type { Phone } from '../Phone'
import type { CallSession } from '../session/CallSession'
import { type RoomPass, readRoomPass } from '../session/RoomPass'
import { isBlockedByUser } from './isBlockedByUser'
import { askForDevices, waitForForeground } from './prepareMedia'
import { type SetUp, setUpCall } from './setUpCall'

/** An unanswered call is taken back then. */
const RINGING_MS = 30_000

/** Calls somebody. Done when this device is in the room, whether the other party has answered or not. */
export async function placeCall(
  phone: Phone,
  target: CallTarget,
  type: CallType,
): Promise<boolean> {
  // What the running call shows is its own.
  if (isCallUnderWay(phone.state.state)) return false
  const session = phone.begin(type)
  const setUp: SetUp = { action: 'call' }
  return setUpCall(phone, session, setUp, () => connect(phone, session, target, setUp))
}

/** Answers what the user has to be told when it fails. */
async function connect(
  phone: Phone,
  session: CallSession,
  target: CallTarget,
  setUp: SetUp,
): Promise<string | undefined> {
  const { type } = session
  const { api, socket } = phone.ports
  const obstacle = await findObstacle(phone, session, target)
  if (obstacle || session.isOver) return obstacle
  await session.open(phone.settings.appId)
  if (session.isOver) return undefined

  // The server reaches the other party without it, but its answer comes this way.
  if (socket.state !== 'connected') void socket.ensureConnected()
  phone.earlySignals.begin()
  const reply = await api.post('/call/create', {
    target_user_id: target.uuid,
    call_type: type,
  })
  if (reply.code !== 0 || !isObject(reply.data)) {
    const { zhCN, en } = callTexts.failed
    return localizeServerMessage(reply.message, { zhCN: reply.message.trim() || zhCN, en })
  }
  const callId = readCallId(reply.data.call_id)
  if (callId) setUp.callId = callId
  const pass = readRoomPass(reply.data)
  const channelName = anyText(reply.data.channel_name)?.trim()
  if (!callId || !pass || !channelName) return localized(callTexts.failed)
  if (session.isOver) return undefined

  const call: CallInfo = {
    callId,
    channelName,
    callerId: target.uuid,
    callerName: target.name,
    callerAvatar: target.avatar,
    callType: type,
    isOutgoing: true,
    startTime: new Date(),
    remoteRtcUserId: pass.peerId,
  }
  await ring(phone, session, call, pass)
  return undefined
}

/** What keeps the user from calling this person now. */
async function findObstacle(
  phone: Phone,
  session: CallSession,
  target: CallTarget,
): Promise<string | undefined> {
  const { settings, ports } = phone
  const [isBlocked] = await Promise.all([isBlockedByUser(phone, target.uuid), settings.load()])
  if (!settings.appId) return localized(callTexts.failed)
  if (isBlocked) return localized(callTexts.blocked)
  await ports.silenceVoices()
  return session.isOver ? undefined : askForDevices(phone, session.type)
}

async function ring(phone: Phone, session: CallSession, call: CallInfo, pass: RoomPass) {
  phone.present(session, call)
  session.patience.start(RINGING_MS, () => phone.cancelCall('answer_timeout'))
  const early = phone.earlySignals.take(call.callId)
  if (early) await phone.handleRemoteCallSignal(early)
  await waitForForeground(phone)
  if (!session.isOver) await session.enter(call, pass)
}
