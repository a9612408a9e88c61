import { localized } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { User } from '@/domain/api/credentials/User'
import { beginSession } from './beginSession'
import { localizeReply } from './localizeReply'
import type { Session } from './Session'
import { sessionTexts } from './sessionTexts'

/** Tries the other account's token first: when that leads nowhere, the running session just goes on. */
export async function switchAccount(session: Session, wanted: string): Promise<ApiResponse> {
  const { api, state } = session
  const done: ApiResponse = { code: 0, message: '' }
  const failed: ApiResponse = { code: -1, message: localized(sessionTexts.loginFailed) }
  if (state.status === 'authenticated' && api.currentToken === wanted) return done
  const guard = session.signIns.newest()
  const { reply, token } = await api.getAs(wanted, '/user/me', User.fromJson)
  // The user has closed the list of accounts and gone another way.
  if (guard.stale) return done
  if (reply.code !== 0) return localizeReply(reply, sessionTexts.loginFailed)
  const user = reply.data
  if (!user) return failed
  // Closes the pages of the account before while their requests still go out in its name.
  session.publish({ status: 'loading' })
  return (await beginSession(session, { token, user })) ? done : failed
}
