import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import type { Guard } from '@/core/utils/Guard'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { changeMember, memberChanges } from '@/domain/chats/changeMember'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { confirm } from '@/shared/widgets/DialogContent'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import AtIcon from '~icons/ic/round-alternate-email'
import RemoveIcon from '~icons/ic/round-person-remove'
import MuteIcon from '~icons/ic/round-volume-off'
import { useConversation } from '../ConversationScope'
import { composerProvider } from '../composer/composerProvider'
import { conversationProvider } from '../conversationProvider'

/** Mentions somebody; who runs the group can also silence or remove them. */
export function useOpenAvatarActions(): (userId: string, displayName: string) => Promise<void> {
  const { chatId, chatType } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const chats = container.read(chatServiceProvider)

  /** The member, when I may moderate them. */
  const findModerated = async (userId: string, myRole: number) => {
    const { data = [] } = await chats.searchMembers(chatId, userId, { pageSize: 12 })
    return data.find((member) => member.userId === userId && member.role < myRole)
  }

  const mute = async (member: ChatMember, guard: Guard) => {
    const minutes = await chooseMute(member)
    if (minutes === undefined || guard.stale) return
    const change = minutes === UNMUTE ? memberChanges.unmute() : memberChanges.mute(minutes)
    const reply = await changeMember(container, { chatId, userId: member.userId }, change)
    if (!guard.stale) report(reply, muteTexts)
  }

  const remove = async (member: ChatMember, guard: Guard) => {
    const agreed = await confirm({
      title: localized(removeFromGroup),
      message: member.displayName,
      agree: localized({ zhCN: '移除', zhTW: '移除', en: 'Remove' }),
      destructive: true,
    })
    if (!agreed || guard.stale) return
    const removal = memberChanges.remove()
    const reply = await changeMember(container, { chatId, userId: member.userId }, removal)
    if (!guard.stale) report(reply, removeTexts)
  }

  return async (userId, displayName) => {
    const mention = () =>
      container.notifier(composerProvider(chatId)).mentionUser(userId, displayName)
    const myRole = container.read(chatDetailProvider(chatId)).value?.myRole ?? ChatRole.none
    const isMe = userId === container.read(accountProvider)
    if (chatType !== 'group' || myRole < ChatRole.admin || isMe) return mention()

    const guard = conversation.captureChat()
    const member = await findModerated(userId, myRole)
    if (guard.stale) return
    const action = await chooseAction(member !== undefined)
    if (guard.stale) return
    if (action === 'mention') mention()
    if (action === 'mute' && member) await mute(member, guard)
    if (action === 'remove' && member) await remove(member, guard)
  }
}

const removeFromGroup = { zhCN: '踢出群聊', zhTW: '移出群聊', en: 'Remove from group' }

function chooseAction(mayModerate: boolean) {
  const mention = {
    label: localized({ zhCN: '@ TA', zhTW: '@ TA', en: 'Mention' }),
    icon: <AtIcon />,
    onTap: () => 'mention' as const,
  }
  const mute = {
    label: localized({ zhCN: '禁言设置', zhTW: '禁言設定', en: 'Mute settings' }),
    icon: <MuteIcon />,
    onTap: () => 'mute' as const,
  }
  const remove = {
    label: localized(removeFromGroup),
    icon: <RemoveIcon />,
    destructive: true,
    onTap: () => 'remove' as const,
  }
  const actions = mayModerate ? [mention, mute, remove] : [mention]
  return showActionSheet<'mention' | 'mute' | 'remove'>({ actions })
}

const UNMUTE = -1

/** Minutes; 0 is without end. */
const muteChoices: readonly (readonly [number, Texts])[] = [
  [UNMUTE, { zhCN: '解除禁言', zhTW: '解除禁言', en: 'Unmute' }],
  [10, { zhCN: '禁言 10 分钟', zhTW: '禁言 10 分鐘', en: 'Mute for 10 minutes' }],
  [60, { zhCN: '禁言 1 小时', zhTW: '禁言 1 小時', en: 'Mute for 1 hour' }],
  [1440, { zhCN: '禁言 1 天', zhTW: '禁言 1 天', en: 'Mute for 1 day' }],
  [0, { zhCN: '永久禁言', zhTW: '永久禁言', en: 'Mute indefinitely' }],
]

function chooseMute({ isMuted }: ChatMember): Promise<number | undefined> {
  const choices = muteChoices.filter(([minutes]) => isMuted || minutes !== UNMUTE)
  return showActionSheet({
    actions: choices.map(([minutes, label]) => ({ label: localized(label), onTap: () => minutes })),
  })
}

interface ReportTexts {
  readonly done: Texts
  readonly failed: Texts
}

const muteTexts: ReportTexts = {
  done: { zhCN: '已更新成员禁言状态', zhTW: '已更新成員禁言狀態', en: 'Mute settings updated' },
  failed: { zhCN: '操作失败', zhTW: '操作失敗', en: 'Could not update mute settings' },
}

const removeTexts: ReportTexts = {
  done: { zhCN: '已移除成员', zhTW: '已移除成員', en: 'Member removed' },
  failed: { zhCN: '移除成员失败', zhTW: '移除成員失敗', en: 'Could not remove member' },
}

function report({ code, message }: ApiResponse<unknown>, { done, failed }: ReportTexts): void {
  AppSnackBar.show(code === 0 ? localized(done) : localizeServerMessage(message, failed))
}
