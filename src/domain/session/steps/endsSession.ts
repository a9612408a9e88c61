import { type ApiResponse, demandsPhone } from '@/domain/api/ApiResponse'

/** What the server says of an account that may not go on. */
const verdicts = [
  '账号已被冻结',
  '账号已被禁用',
  '登录态已失效',
  '密码已被修改',
  '会话已更新',
  'Token无效或已过期',
  '用户不存在',
]

/** Whether the server refused the session itself. A server in trouble is no reason to sign out. */
export function endsSession(reply: ApiResponse): boolean {
  const { code, message, isForeign } = reply
  if (code === 0 || code === -1 || isForeign || demandsPhone(reply)) return false
  return code === 401 || code === 403 || verdicts.some((verdict) => message.includes(verdict))
}
