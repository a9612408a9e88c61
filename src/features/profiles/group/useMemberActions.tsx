import { useContainer, useNotifier } from '@/core/container/react'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { useOpenCheck } from '@/shared/router/page'
import { confirm } from '@/shared/widgets/DialogContent'
import { type MobileAction, showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { userName } from '../parts/shownNames'
import { canAppoint, canModerate } from './memberRights'
import { moderationProvider } from './moderationProvider'
import { muteDurations } from './muteDurations'
import { useOpenMember } from './useOpenMember'

/** What a tap on a member of a group can lead to. */
export function useMemberActions(chatId: string) {
  const container = useContainer()
  const moderation = useNotifier(moderationProvider(chatId))
  const openMember = useOpenMember(chatId)
  const isOpen = useOpenCheck()

  const ask = async (member: ChatMember, question: Question) => {
    const message = fill(localized(question.message), { name: userName(member.displayName) })
    const { title, agree = title, destructive } = question
    const words = { title: localized(title), message, agree: localized(agree), destructive }
    return (await confirm(words)) && isOpen()
  }
  const remove = async (member: ChatMember) => {
    if (await ask(member, removal)) await moderation.remove(member)
  }
  const transfer = async (member: ChatMember) => {
    if (await ask(member, transferral)) await moderation.transferOwnership(member)
  }
  const mute = async (member: ChatMember) => {
    const minutes = await chooseDuration(member)
    if (minutes !== undefined && isOpen()) await moderation.mute(member, minutes)
  }

  const appoint = async (member: ChatMember) => {
    const isAdmin = member.role === ChatRole.admin
    const title = isAdmin ? texts.dismissBriefly : texts.appointBriefly
    if (await ask(member, { title, message: justTheName })) {
      await moderation.setAdmin(member, !isAdmin)
    }
  }

  const showActions = async (member: ChatMember) => {
    const { chat } = container.read(knownDetailProvider(chatId))
    const myRole = chat?.myRole ?? ChatRole.none
    const isAdmin = member.role === ChatRole.admin
    const action = (words: Texts, onTap: () => unknown, destructive = false): MobileAction => ({
      label: localized(words),
      onTap: () => void onTap(),
      destructive,
    })
    const actions: MobileAction[] = []
    if (canOpenMemberProfiles(chat)) {
      actions.push(action(texts.profile, () => openMember(member)))
    }
    if (canAppoint(myRole, member)) {
      const role = isAdmin ? texts.dismiss : texts.appoint
      actions.push(action(transferral.title, () => transfer(member)))
      actions.push(action(role, () => moderation.setAdmin(member, !isAdmin)))
    }
    if (canModerate(myRole, member)) {
      const muting = member.isMuted
        ? action(texts.unmute, () => moderation.unmute(member))
        : action(texts.mute, () => mute(member))
      actions.push(
        muting,
        action(removal.title, () => remove(member), true),
      )
    }
    if (actions.length === 0) return
    const message = member.role > ChatRole.member ? member.roleName : undefined
    await showActionSheet({ title: userName(member.displayName), message, actions })
  }

  return { openMember, showActions, remove, appoint }
}

function chooseDuration(member: ChatMember): Promise<number | undefined> {
  return showActionSheet({
    title: fill(localized(texts.muteName), { name: userName(member.displayName) }),
    actions: muteDurations.map(([minutes, label]) => ({
      label: localized(label),
      destructive: minutes === 0,
      onTap: () => minutes,
    })),
  })
}

interface Question {
  readonly title: Texts
  readonly message: Texts
  /** The title without it. */
  readonly agree?: Texts
  readonly destructive?: boolean
}

const justTheName = { zhCN: '{name}', zhTW: '{name}', en: '{name}' }

const removal = {
  title: { zhCN: '移出群组', zhTW: '移出群組', en: 'Remove from Group' },
  message: {
    zhCN: '确定要将「{name}」移出群组吗？',
    zhTW: '確定要將「{name}」移出群組嗎？',
    en: 'Remove "{name}" from this group?',
  },
  agree: { zhCN: '移出', zhTW: '移出', en: 'Remove' },
  destructive: true,
}

const transferral = {
  title: { zhCN: '转让群主', zhTW: '轉讓群主', en: 'Transfer Ownership' },
  message: {
    zhCN: '确定要将群主转让给「{name}」吗？转让后你将变为普通成员。',
    zhTW: '確定要將群主轉讓給「{name}」嗎？轉讓後你將變為普通成員。',
    en: 'Transfer ownership to "{name}"? You will become a regular member.',
  },
  agree: { zhCN: '转让', zhTW: '轉讓', en: 'Transfer' },
}

const texts = {
  profile: { zhCN: '查看资料', zhTW: '查看資料', en: 'View Profile' },
  appoint: { zhCN: '设为管理员', zhTW: '設為管理員', en: 'Set as Admin' },
  dismiss: { zhCN: '取消管理员', zhTW: '取消管理員', en: 'Remove Admin' },
  appointBriefly: { zhCN: '设为管理员', zhTW: '設為管理員', en: 'Set as admin' },
  dismissBriefly: { zhCN: '取消管理员', zhTW: '取消管理員', en: 'Remove admin' },
  mute: { zhCN: '禁言', zhTW: '禁言', en: 'Mute' },
  muteName: { zhCN: '禁言 {name}', zhTW: '禁言 {name}', en: 'Mute {name}' },
  unmute: { zhCN: '解除禁言', zhTW: '解除禁言', en: 'Unmute' },
} satisfies Record<string, Texts>
