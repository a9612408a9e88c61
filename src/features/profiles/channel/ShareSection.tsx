import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { Chat } from '@/domain/chatService/models/Chat'
import { sendReport } from '@/domain/reports/sendReport'
import { useOpenCheck } from '@/shared/router/page'
import { copyId } from '@/shared/utils/copyId'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import ShareIcon from '~icons/ic/round-share'
import { channelLink } from './channelLink'

interface Props {
  channelId: string
  chat: Chat | undefined
}

/** Tells others about the channel, or those who run the service. */
export function ShareSection({ channelId, chat }: Props) {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const report = async () => {
    const reason = await showActionSheet({
      title: text('report'),
      actions: reasons.map(([word, label]) => ({ label: localized(label), onTap: () => word })),
    })
    if (!reason || !isOpen()) return
    const target = { id: channelId, type: 'channel' } as const
    const api = container.read(apiClientProvider)
    const { code, message } = await sendReport(api, { target, reason })
    if (!isOpen()) return
    AppSnackBar.show(code === 0 ? localized(reported) : localizeServerMessage(message, notReported))
  }
  return (
    <PreferenceGroup inset>
      <PreferenceRow
        icon={<ShareIcon />}
        title={text('share_channel')}
        onTap={chat && (() => void copyId(channelLink(channelId, chat), localized(copied)))}
      />
      <PreferenceRow
        title={text('report')}
        titleColor="var(--destructive)"
        onTap={() => void report()}
      />
    </PreferenceGroup>
  )
}

/** By the words that the server knows. */
const reasons: readonly (readonly [string, Texts])[] = [
  ['spam', { zhCN: '垃圾信息', zhTW: '垃圾訊息', en: 'Spam' }],
  ['false_info', { zhCN: '虚假信息', zhTW: '虛假資訊', en: 'False Information' }],
  ['violence', { zhCN: '暴力内容', zhTW: '暴力內容', en: 'Violence' }],
  ['adult_content', { zhCN: '色情内容', zhTW: '色情內容', en: 'Adult Content' }],
  ['other', { zhCN: '其他', zhTW: '其他', en: 'Other' }],
]

const copied = {
  zhCN: '链接已复制，可以分享给好友',
  zhTW: '連結已複製，可以分享給好友',
  en: 'Link copied. Share it with your contacts.',
}
const reported = { zhCN: '举报已提交', zhTW: '舉報已提交', en: 'Report submitted' }
const notReported = {
  zhCN: '举报失败，请重试',
  zhTW: '舉報失敗，請重試',
  en: 'Report failed. Please try again.',
}
