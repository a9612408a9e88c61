import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { desktopSessionsProvider } from '@/domain/devices/desktopSessionsProvider'
import { deviceCountText } from '@/domain/devices/deviceCountText'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'

export function DevicesRow() {
  useLanguage()
  const router = useRouter()
  const sessions = useWatch(desktopSessionsProvider)
  return (
    <PreferenceRow
      title={text('devices')}
      value={deviceCountText(sessions)}
      onTap={() => void router.push(locationFor('devices'))}
    />
  )
}
