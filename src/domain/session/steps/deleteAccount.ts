import type { ApiResponse } from '@/domain/api/ApiResponse'
import { lookIfUnclear } from '@/domain/api/lookIfUnclear'
import { attempt } from './attempt'
import { endsSession } from './endsSession'
import { forgetAccount } from './forgetAccount'
import { localizeReply } from './localizeReply'
import type { Session } from './Session'
import { signOut } from './signOut'

/** The server may tell this device to sign out before it answers: what is left to do is done all the same. */
export async function deleteAccount(session: Session, code: string): Promise<ApiResponse> {
  const uuid = session.state.user?.uuid ?? ''
  const answer = await session.api.delete('/user/account', { query: { code } })
  const isGone = async () => endsSession(await session.api.get('/user/me'))
  const reply = await lookIfUnclear(answer, isGone)
  if (reply.code !== 0) return localizeReply(reply, failed)
  const { user } = session.state
  if (!user || user.uuid === uuid) {
    // Nobody shall ask in the name of an account that is no more, and hear that its session has ended.
    session.api.clearToken()
    await signOut(session, { isOver: !user })
  }
  await forgetAccount(session, uuid)
  await attempt('forget preferences', () => session.neighbours.forgetPreferences(uuid))
  return reply
}

const failed = {
  zhCN: '操作失败，请重试',
  zhTW: '操作失敗，請重試',
  en: 'Operation failed. Please try again.',
}
