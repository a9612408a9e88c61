import { useEffect, useState } from 'react'
import { useWatch } from '../../../core/container/react'
import { useLanguage } from '../../../core/i18n/languageProvider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import { chatDetailProvider } from '../../inbox/providers/chatDetailProvider'
import { chatListProvider } from '../../inbox/providers/chatListProvider'
import { myMuteStatusProvider } from '../../inbox/providers/myMuteStatusProvider'
import { membershipBar } from '../utils/membershipBar'
import { useConversation } from '../widgets/ConversationScope'
import { JoinBar, PendingRequestBar } from '../widgets/JoinBar'
import { Composer } from './Composer'
import { MutedBar } from './MutedBar'
import { muteNotice, rulesAgainstWriting } from './silence'

/** What stands below the messages: the composer, or why one may not write. */
export function InputArea() {
  const { chatType } = useConversation()
  return chatType === 'private' ? <Composer /> : <SharedInputArea />
}

/** For groups and channels. */
function SharedInputArea() {
  useLanguage()
  const { chatId } = useConversation()
  const account = useWatch(accountProvider)
  const detail = useWatch(chatDetailProvider(chatId))
  const isInList = useWatch(chatListProvider, (list) =>
    list.allChats.some(({ id }) => id === chatId),
  )
  const bar = membershipBar(detail, isInList)
  if (bar === 'join') return <JoinBar />
  if (bar === 'pending') return <PendingRequestBar />
  const rules = account ? rulesAgainstWriting(detail.value) : undefined
  return rules ? <MutedBar reason={rules} /> : <UnlessMuted account={account} />
}

function UnlessMuted({ account }: { account: string }) {
  useLanguage()
  const { chatId } = useConversation()
  const mute = useWatch(myMuteStatusProvider({ chatId, userId: account })).value
  const notice = muteNotice(mute, useNow(mute?.isMuted === true))
  return notice ? <MutedBar reason={notice} /> : <Composer />
}

const EVERY = 10_000

/** The time, which goes on while somebody waits for it. */
function useNow(isWaiting: boolean): number {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    if (!isWaiting) return
    const timer = setInterval(() => setNow(Date.now()), EVERY)
    return () => clearInterval(timer)
  }, [isWaiting])
  return now
}
