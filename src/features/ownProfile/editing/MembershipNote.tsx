import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { PremiumCard } from '@/shared/widgets/premium/PremiumCard'
import SparkleIcon from '~icons/ic/round-auto-awesome'
import styles from './MembershipNote.module.css'

const gradients = new Map([
  ['yearly', ['#111827', '#7c2d12', '#f59e0b']],
  ['quarterly', ['#1e1b4b', '#4338ca', '#06b6d4']],
])
const otherwise = ['#0f172a', '#312e81', '#7c3aed']

/** Tells members what others see of their membership. */
export function MembershipNote() {
  const plan = useWatch(authServiceProvider, ({ user }) => user?.premiumType)
  if (!plan) return null
  return (
    <div className={styles.note}>
      <PremiumCard
        premiumType={plan}
        borderRadius={24}
        gradientColors={gradients.get(plan) ?? otherwise}
      >
        <div className={styles.content}>
          <SparkleIcon />
          <div>
            <h2 className={styles.title}>Premium Identity</h2>
            <p className={styles.words}>{localized(explanation)}</p>
          </div>
        </div>
      </PremiumCard>
    </div>
  )
}

const explanation = {
  zhCN: '你的头像、昵称与聊天消息已启用高级会员视觉效果。',
  zhTW: '你的頭像、暱稱與聊天訊息已啟用高級會員視覺效果。',
  en: 'Your avatar, display name, and chat messages now use premium visuals.',
}
