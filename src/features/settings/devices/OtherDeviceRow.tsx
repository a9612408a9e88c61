import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { DeviceInfo } from '@/domain/devices/DeviceInfo'
import { RelativeTime } from '@/shared/widgets/RelativeTime'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { SlideAwayRow } from '@/shared/widgets/rows/SlideAwayRow'
import { Spoken } from '@/shared/widgets/Spoken'
import EndIcon from '~icons/ic/round-close'
import styles from './devices.module.css'
import { deviceIcon, deviceLabel } from './deviceTypes'
import { lastActiveText } from './lastActiveText'

interface Props {
  device: DeviceInfo
  /** The user taps the row or slides it away; it stays until the device is signed out. */
  onEnd: () => void
}

export function OtherDeviceRow({ device, onEnd }: Props) {
  useLanguage()
  return (
    <SlideAwayRow onAway={onEnd} onLongPress={onEnd}>
      <PreferenceRow
        icon={deviceIcon(device)}
        title={deviceLabel(device)}
        subtitle={
          <>
            {device.ip || localized(unknownAddress)} ·{' '}
            <RelativeTime time={device.lastActive} words={lastActiveText} />
          </>
        }
        trailing={
          <>
            <Spoken>{text('terminate')}</Spoken>
            <EndIcon className={styles.end} />
          </>
        }
        onTap={onEnd}
      />
    </SlideAwayRow>
  )
}

const unknownAddress = { zhCN: '未知IP', zhTW: '未知 IP', en: 'Unknown IP' }
