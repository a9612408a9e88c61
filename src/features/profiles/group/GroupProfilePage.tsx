import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { FormPage } from '@/shared/widgets/FormPage'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { NothingKnown } from '../NothingKnown'
import { SharedMediaSection } from '../parts/SharedMediaSection'
import { GroupRows } from './GroupRows'
import { MembersCard } from './MembersCard'
import { MembershipButton } from './MembershipButton'
import { OwnRows } from './OwnRows'
import styles from './profile.module.css'

export interface GroupProfile {
  readonly chatId: string
  /** As they were shown before; the server's own take their place. */
  readonly name?: string
  readonly avatar?: string
}

/** Everything about a group besides its messages. */
export function GroupProfilePage(group: GroupProfile) {
  useLanguage()
  const { chat, status } = useWatch(knownDetailProvider(group.chatId))
  return (
    <FormPage title={localized(title)}>
      {!chat && status !== 'loading' ? (
        <NothingKnown chatId={group.chatId} />
      ) : (
        <Overview {...group} />
      )}
    </FormPage>
  )
}

function Overview(given: GroupProfile) {
  const { chatId } = given
  const chat = useWatch(knownDetailProvider(chatId), (known) => known.chat)
  const group = {
    chatId,
    name: chat?.name || given.name,
    avatar: chat ? chat.avatar : given.avatar,
  }
  // What can be tapped comes with all the rest, which would push it away from under the finger.
  return (
    <>
      {chat ? <MembersCard chat={chat} chatId={chatId} /> : <LoadingBar />}
      <PreferenceGroup>
        <GroupRows {...group} />
        {chat && <OwnRows {...group} />}
      </PreferenceGroup>
      {chat && (
        <>
          <h2 className={styles.heading}>{localized(sharedContent)}</h2>
          <SharedMediaSection chatId={chatId} />
          <MembershipButton {...group} />
        </>
      )}
    </>
  )
}

const title = { zhCN: '群聊信息', zhTW: '群聊資訊', en: 'Group info' }
const sharedContent = { zhCN: '共享内容', zhTW: '共享內容', en: 'Shared Content' }
