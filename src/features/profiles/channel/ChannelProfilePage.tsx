import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { FormPage } from '@/shared/widgets/FormPage'
import { NothingKnown } from '../NothingKnown'
import { SharedMediaSection } from '../parts/SharedMediaSection'
import { ChannelActions } from './ChannelActions'
import { ChannelFacts } from './ChannelFacts'
import { ChannelHeader } from './ChannelHeader'
import styles from './ChannelProfilePage.module.css'
import { MoreButton } from './MoreButton'
import { ShareSection } from './ShareSection'
import { SubscribersSection } from './SubscribersSection'
import { SubscribeSection } from './SubscribeSection'

export interface ChannelProfile {
  readonly channelId: string
  /** As they were shown before; the server's own take their place. */
  readonly name?: string
  readonly avatar?: string
}

/** Everything about a channel besides its messages. */
export function ChannelProfilePage(given: ChannelProfile) {
  useLanguage()
  const { channelId } = given
  const { chat, status } = useWatch(knownDetailProvider(channelId))
  const channel = {
    channelId,
    name: chat?.name || given.name || localized(aChannel),
    avatar: chat ? chat.avatar : given.avatar,
  }
  const isManager = chat !== undefined && chat.myRole >= ChatRole.admin
  return (
    <FormPage
      title={localized(title)}
      actions={chat && chat.myRole >= ChatRole.member && <MoreButton {...channel} chat={chat} />}
    >
      {!chat && status !== 'loading' ? (
        <NothingKnown chatId={channelId} />
      ) : (
        <div className={styles.sections}>
          <ChannelHeader {...channel} memberCount={chat?.memberCount} />
          <ChannelActions {...channel} />
          <ChannelFacts chat={chat} />
          <SharedMediaSection chatId={channelId} inset />
          {isManager && <SubscribersSection channelId={channelId} chat={chat} />}
          <ShareSection {...channel} chat={chat} />
          {chat?.myRole === ChatRole.none && <SubscribeSection {...channel} chat={chat} />}
        </div>
      )}
    </FormPage>
  )
}

const title = { zhCN: '频道资料', zhTW: '頻道資料', en: 'Channel info' }
const aChannel = { zhCN: '频道', zhTW: '頻道', en: 'Channel' }
