import { useEffect, useState } from 'react'
import { useWatch } from '@/core/container/react'
import { begunTexts } from '@/domain/messages/begunTexts'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { useInbox } from '../InboxScope'

/** What stands in the field, there again for whoever has left in the middle. */
export function useBegunText() {
  const inbox = useInbox()
  const account = useWatch(accountProvider) ?? ''
  const [text, setText] = useState('')
  useEffect(() => {
    void begunTexts
      .read(account, inbox)
      .then((begun) => setText((written) => written || (begun ?? '')))
  }, [account, inbox])
  const write = (changed: string) => {
    setText(changed)
    void begunTexts.write(account, inbox, changed || undefined)
  }
  return [text, write] as const
}
