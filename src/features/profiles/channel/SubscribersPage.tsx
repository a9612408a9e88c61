import { useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { useSteadyActions } from '@/shared/utils/useSteadyActions'
import { FormPage } from '@/shared/widgets/FormPage'
import { MemberRow } from '../members/MemberRow'
import { MemberSearchList } from '../members/MemberSearchList'
import { userName } from '../parts/shownNames'

/** Everybody who subscribes to a channel. */
export function SubscribersPage({ channelId }: { channelId: string }) {
  useLanguage()
  const router = useRouter()
  const scroller = useRef<HTMLDivElement>(null)
  const { openProfile } = useSteadyActions({
    openProfile: ({ userId, displayName }: ChatMember) =>
      void router.push(locationFor('userProfile', { userId }, { name: userName(displayName) })),
  })
  return (
    <FormPage title={localized(title)} scroller={scroller}>
      <MemberSearchList chatId={channelId} texts={texts} scroller={scroller}>
        {(member) => (
          <MemberRow
            key={member.userId}
            member={member}
            note={member.username ? `@${member.username}` : ''}
            onTap={openProfile}
          />
        )}
      </MemberSearchList>
    </FormPage>
  )
}

const title = { zhCN: '订阅者', zhTW: '訂閱者', en: 'Subscribers' }

const texts = {
  search: { zhCN: '搜索订阅者', zhTW: '搜尋訂閱者', en: 'Search subscribers' },
  nobody: { zhCN: '暂无订阅者', zhTW: '暫無訂閱者', en: 'No subscribers' },
  noMatch: {
    zhCN: '未找到匹配的订阅者',
    zhTW: '未找到匹配的訂閱者',
    en: 'No matching subscribers found',
  },
}
