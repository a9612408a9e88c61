import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { localDateTimeText } from '@/core/utils/dates'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import type { MembershipInfo } from '@/domain/wallet/membership/MembershipBundle'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import styles from './MembershipPage.module.css'
import { membershipTexts as texts } from './membershipTexts'

/** Who the user is, and what kind of member. */
export function MemberCard({ membership }: { membership: MembershipInfo | undefined }) {
  const user = useWatch(authServiceProvider, (session) => session.user)
  const name = user?.nickname.trim() || user?.username || ''
  return (
    <header className={styles.member}>
      <AvatarWidget name={name} avatarUrl={user?.avatar} userId={user?.uuid} size={52} />
      <span className={styles.names}>
        <bdi className={styles.name}>{name}</bdi>
        <span className={styles.note}>{statusText(membership)}</span>
      </span>
    </header>
  )
}

function statusText(membership: MembershipInfo | undefined): string {
  if (!membership?.active) return localized(texts.notMember)
  const plan = membership.planName ?? localized(texts.member)
  if (!membership.expireAt) return plan
  const date = localDateTimeText(membership.expireAt).slice(0, 10)
  return `${plan} · ${localized(texts.validUntil)} ${date}`
}
