import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { Button } from '@/shared/widgets/Button'
import LeaveIcon from '~icons/ic/round-logout'
import { useSignOut } from '../useSignOut'
import styles from './SignOutButton.module.css'

export function SignOutButton() {
  useLanguage()
  const { isLeaving, signOut } = useSignOut({
    title: text('logout'),
    message: localized(texts.question),
    confirmLabel: localized(texts.leave),
  })
  return (
    <Button
      look="text"
      wide
      destructive
      icon={<LeaveIcon />}
      className={styles.button}
      busy={isLeaving}
      onClick={signOut}
    >
      {localized(texts.logout)}
    </Button>
  )
}

const texts = {
  logout: { zhCN: '退出登录', zhTW: '退出登入', en: 'Logout' },
  question: {
    zhCN: '确定要退出登录吗？退出后其他已记住的账号仍然保留。',
    zhTW: '確定要退出登入嗎？退出後其他已記住的帳號仍然保留。',
    en: 'Sign out? Other saved accounts will be kept.',
  },
  leave: { zhCN: '退出', zhTW: '退出', en: 'Sign out' },
} satisfies Record<string, Texts>
