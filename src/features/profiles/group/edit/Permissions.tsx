import { useWatch } from '@/core/container/react'
import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import FriendsIcon from '~icons/ic/round-handshake'
import LinkIcon from '~icons/ic/round-link'
import PeopleIcon from '~icons/ic/round-people-outline'
import AddIcon from '~icons/ic/round-person-add-alt-1'
import MediaIcon from '~icons/ic/round-photo-library'
import PinIcon from '~icons/ic/round-push-pin'
import ProtectIcon from '~icons/ic/round-shield'
import SilenceIcon from '~icons/ic/round-volume-off'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import { type RuleLook, RuleRow } from './RuleRow'

/** What plain members of a group may do. */
export function Permissions({ edited }: { edited: EditedChat }) {
  const { chat } = useWatch(chatEditorProvider(edited))
  return permissions
    .filter(({ isOffered }) => isOffered?.(chat) ?? true)
    .map(({ isOffered, ...look }) => <RuleRow key={look.rule} edited={edited} {...look} />)
}

interface Permission extends RuleLook {
  /** Some are the owner's alone, where the server has them. */
  readonly isOffered?: (chat: Chat) => boolean
}

const permissions: readonly Permission[] = [
  {
    rule: 'canSendMessage',
    isInverted: true,
    icon: <SilenceIcon />,
    title: { zhCN: '全员禁言', zhTW: '全員禁言', en: 'Only admins can send messages' },
    subtitle: {
      zhCN: '开启后仅管理员和创建者可发言',
      zhTW: '開啟後僅管理員和建立者可發言',
      en: 'Only admins and the owner can send messages.',
    },
  },
  {
    rule: 'canSendMedia',
    icon: <MediaIcon />,
    title: { zhCN: '发送媒体', zhTW: '傳送媒體', en: 'Send media' },
    subtitle: {
      zhCN: '成员可以发送图片、视频和文件',
      zhTW: '成員可以傳送圖片、影片和檔案',
      en: 'Members can send images, videos, and files.',
    },
  },
  {
    rule: 'canSendLinks',
    icon: <LinkIcon />,
    title: { zhCN: '发送链接', zhTW: '傳送連結', en: 'Send links' },
    subtitle: {
      zhCN: '成员可以发送网页链接',
      zhTW: '成員可以傳送網頁連結',
      en: 'Members can send web links.',
    },
  },
  {
    rule: 'canAddMembers',
    icon: <AddIcon />,
    title: { zhCN: '添加成员', zhTW: '新增成員', en: 'Add members' },
    subtitle: {
      zhCN: '成员可以邀请其他人加入',
      zhTW: '成員可以邀請其他人加入',
      en: 'Members can invite other people to join.',
    },
  },
  {
    rule: 'canPinMessages',
    icon: <PinIcon />,
    title: { zhCN: '置顶消息', zhTW: '置頂訊息', en: 'Pin messages' },
    subtitle: {
      zhCN: '关闭后仅群主和管理员可置顶',
      zhTW: '關閉後僅群主和管理員可置頂',
      en: 'When off, only the owner and admins can pin messages.',
    },
  },
  {
    rule: 'onlineCountHidden',
    isInverted: true,
    icon: <PeopleIcon />,
    isOffered: (chat) => chat.canSetOnlineCount,
    title: { zhCN: '显示在线人数', zhTW: '顯示在線人數', en: 'Show online count' },
    subtitle: {
      zhCN: '关闭后，群聊顶部只显示成员总数',
      zhTW: '關閉後，群聊頂部只顯示成員總數',
      en: 'When off, only the total member count is shown.',
    },
  },
  {
    rule: 'memberConnectionsDisabled',
    isInverted: true,
    icon: <FriendsIcon />,
    isOffered: (chat) =>
      chat.myRole === ChatRole.owner && chat.memberConnectionsDisabled !== undefined,
    title: {
      zhCN: '允许群成员互加好友',
      zhTW: '允許群成員互加好友',
      en: 'Allow adding friends from this group',
    },
    subtitle: {
      zhCN: '关闭后，无法从本群打开成员资料，已有好友关系不变',
      zhTW: '關閉後，無法從本群開啟成員資料，已有好友關係不變',
      en: 'When off, member profiles cannot be opened here. Existing contacts are unchanged.',
    },
  },
  {
    rule: 'memberProtection',
    icon: <ProtectIcon />,
    title: { zhCN: '群成员保护', zhTW: '群成員保護', en: 'Protect member list' },
    subtitle: {
      zhCN: '普通成员只能看到管理员和群主，且无法点开成员资料',
      zhTW: '普通成員只能看到管理員和群主，且無法打開成員資料',
      en: 'Regular members only see admins and the owner and cannot open profiles.',
    },
  },
]
