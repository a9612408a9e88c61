import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { platformName } from '@/platform/shell'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { BackgroundRows } from './BackgroundRows'
import { FullScreenRow } from './FullScreenRow'
import { GetuiPreference } from './getui/GetuiPreference'
import { PermissionRow } from './PermissionRow'

/** What the system or the browser has to allow. */
export function SystemSection() {
  useLanguage()
  const isOnAndroid = platformName() === 'android'
  return (
    <>
      <PreferenceCaption text={localized(caption)} />
      <PreferenceGroup>
        <GetuiPreference />
        {isOnAndroid && <FullScreenRow />}
        <PermissionRow />
        {isOnAndroid && <BackgroundRows />}
      </PreferenceGroup>
    </>
  )
}

const caption = {
  zhCN: '系统通知权限',
  zhTW: '系統通知權限',
  en: 'System Notification Permission',
}
