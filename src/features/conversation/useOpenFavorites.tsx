import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { FavoriteMessagesPage } from '@/features/favorites/FavoriteMessagesPage'
import { useNavigator } from '@/shared/router/page'

/** Opens the messages that the user has kept. */
export function useOpenFavorites(): () => void {
  const container = useContainer()
  const navigator = useNavigator()
  return () => {
    const account = container.read(accountProvider).trim()
    if (account) void navigator.push(<FavoriteMessagesPage />)
    else AppSnackBar.warning(localized(noAccount))
  }
}

const noAccount = {
  zhCN: '当前账号信息异常，请重新登录后再试',
  zhTW: '目前帳號資訊異常，請重新登入後再試',
  en: 'Account information is invalid. Please sign in again and retry.',
}
