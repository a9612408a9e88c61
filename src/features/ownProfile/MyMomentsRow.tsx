import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import MomentsIcon from '~icons/ic/outline-photo-library'

const MyMomentsPage = lazyView(
  async () => (await import('@/features/moments/MyMomentsPage')).MyMomentsPage,
)

/** The way to what the user has posted, unless the server has switched it off. */
export function MyMomentsRow() {
  const isOffered = useWatch(systemSettingsProvider, ({ value }) => value?.showMomentMine ?? true)
  if (!isOffered) return null
  return (
    <PreferenceRow
      icon={<MomentsIcon />}
      title={localized(myMoments)}
      onTap={() => void rootNavigator.push(<MyMomentsPage />)}
    />
  )
}

const myMoments = { zhCN: '我的朋友圈', zhTW: '我的朋友圈', en: 'My moments' }
