import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { Texts } from '@/core/i18n/localized'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useFrontWait, useOpenCheck } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'

interface Farewell {
  readonly title: string
  readonly message: string
  /** On the button that goes through with it. */
  readonly label: string
}

interface Dissolution extends Farewell {
  readonly done?: string
  readonly failed: Texts
}

/** The ways out of a group or channel, each after a question. They end at the inbox. */
export function useLeaveChat(chatId: string) {
  const container = useContainer()
  const router = useRouter()
  const isOpen = useOpenCheck()
  const untilInFront = useFrontWait()
  /** The server has not answered yet. */
  const [isLeaving, setLeaving] = useState(false)

  const isMeant = async ({ title, message, label }: Farewell) => {
    const action = { label, destructive: true, onTap: () => true }
    return (await showActionSheet({ title, message, actions: [action] })) && isOpen()
  }

  const goHome = async () => {
    await untilInFront()
    if (isOpen()) router.go(locationFor('chats'))
  }

  const leave = async (farewell: Farewell) => {
    if (!(await isMeant(farewell))) return
    setLeaving(true)
    const chats = container.notifier(chatListProvider)
    const { success, error } = await chats.leaveChatFromServer(chatId)
    if (!isOpen()) return
    setLeaving(false)
    if (success) await goHome()
    else if (error) AppSnackBar.show(error)
  }

  /** Ends it for everybody. */
  const dissolve = async ({ done, failed, ...farewell }: Dissolution) => {
    if (!(await isMeant(farewell))) return
    setLeaving(true)
    const { code, message } = await container.read(chatServiceProvider).dissolveChat(chatId)
    void container.notifier(chatListProvider).refresh()
    if (!isOpen()) return
    setLeaving(false)
    if (code !== 0) return AppSnackBar.error(localizeServerMessage(message, failed))
    if (done) AppSnackBar.show(done)
    await goHome()
  }

  return { leave, dissolve, isLeaving }
}
