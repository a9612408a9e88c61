import { localized } from '@/core/i18n/localized'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import styles from './RoleTag.module.css'

/** Marks who runs a group or channel; nothing for everybody else. */
export function RoleTag({ role }: { role: number }) {
  if (role < ChatRole.admin) return null
  const isOwner = role === ChatRole.owner
  return (
    <span className={isOwner ? `${styles.tag} ${styles.owner}` : styles.tag}>
      {localized(isOwner ? owner : admin)}
    </span>
  )
}

const owner = { zhCN: '创建者', zhTW: '建立者', en: 'Owner' }
const admin = { zhCN: '管理员', zhTW: '管理員', en: 'Admin' }
