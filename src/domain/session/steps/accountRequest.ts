import type { Texts } from '@/core/i18n/localized'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeReply } from './localizeReply'

/** What to say when the server gives no reason. */
const failures = {
  send: { zhCN: '发送失败', zhTW: '發送失敗', en: 'Send failed.' },
  reset: { zhCN: '重置失败', zhTW: '重置失敗', en: 'Reset failed.' },
  update: { zhCN: '修改失败', zhTW: '修改失敗', en: 'Update failed.' },
  bind: { zhCN: '绑定失败', zhTW: '綁定失敗', en: 'Binding failed.' },
} satisfies Record<string, Texts>

/** Asks for a change around password, phone or deletion; the reply speaks the user's language. */
export async function accountRequest(
  api: ApiClient,
  purpose: keyof typeof failures,
  path: string,
  body?: Readonly<Record<string, string | undefined>>,
): Promise<ApiResponse> {
  return localizeReply(await api.post(path, body), failures[purpose])
}
