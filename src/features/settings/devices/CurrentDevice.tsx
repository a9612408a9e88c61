import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { DeviceInfo } from '@/domain/devices/DeviceInfo'
import { thisDeviceProvider } from '@/domain/devices/thisDeviceProvider'
import { appVersionProvider } from '@/domain/updates/appVersionProvider'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import PhoneIcon from '~icons/ic/round-phone-android'
import styles from './devices.module.css'

/** @param device missing when the server does not know it */
export function CurrentDevice({ device }: { device: DeviceInfo | undefined }) {
  useLanguage()
  const own = useWatch(thisDeviceProvider, ({ value }) => value)
  const version = useWatch(appVersionProvider, ({ value }) => value?.version)
  return (
    <PreferenceRow
      icon={<PhoneIcon />}
      title={device?.deviceName || own?.model || 'Android'}
      subtitle={[version, own?.system, device?.ip].filter(Boolean).join(' · ')}
      trailing={<span className={styles.online}>{localized(online)}</span>}
    />
  )
}

const online = { zhCN: '在线', zhTW: '在線', en: 'Online' }
