import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { Button } from '@/shared/widgets/Button'
import { FormPage } from '@/shared/widgets/FormPage'
import { LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { NothingKnown } from '../../NothingKnown'
import type { EditTarget } from './chatEditorProvider'
import { FieldEditor } from './FieldEditor'
import { Management } from './Management'

interface Props {
  chatId: string
  /** Everything can be changed without it. */
  target?: EditTarget
  /** The group's profile lies below: what belongs to it is offered here too. */
  isFromProfile?: boolean
}

/** Where those who run a group or channel change it. */
export function GroupEditPage({ chatId, target, isFromProfile = false }: Props) {
  useLanguage()
  const container = useContainer()
  const { chat, status } = useWatch(knownDetailProvider(chatId))
  const isAdmin = chat !== undefined && chat.myRole >= ChatRole.admin
  if (status === 'gone') {
    return (
      <FormPage>
        <NothingKnown chatId={chatId} />
      </FormPage>
    )
  }
  if (!isAdmin) {
    const load = () => container.invalidate(chatDetailProvider(chatId))
    return (
      <FormPage title={status === 'loading' && text('loading')}>
        {status === 'loading' ? (
          <LoadingState />
        ) : (
          <MobileStatusView
            action={
              <Button look="text" onClick={load}>
                {localized(chat ? noRight : notLoaded)}
              </Button>
            }
          />
        )}
      </FormPage>
    )
  }
  if (target) return <FieldEditor chatId={chatId} target={target} />
  return <Management chatId={chatId} isFromProfile={isFromProfile} />
}

const notLoaded: Texts = {
  zhCN: '加载失败，点击重试',
  zhTW: '載入失敗，點擊重試',
  en: 'Unable to load. Retry',
}
const noRight: Texts = {
  zhCN: '无管理权限，点击刷新',
  zhTW: '無管理權限，點擊刷新',
  en: 'Admin access required. Refresh',
}
