import { useEffect, useEffectEvent, useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { DeviceInfo } from '@/domain/devices/DeviceInfo'
import { followRowGestures, slideTo } from '@/shared/utils/followRowGestures'
import { RelativeTime } from '@/shared/widgets/RelativeTime'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { Spoken } from '@/shared/widgets/Spoken'
import EndIcon from '~icons/ic/round-close'
import DeleteIcon from '~icons/ic/round-delete'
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
  const surface = useRef<HTMLDivElement>(null)
  const end = useEffectEvent(onEnd)
  useEffect(() => {
    const row = surface.current
    if (!row) return
    return followRowGestures(row, {
      maySlide: () => true,
      onSlideStart: () => {},
      onSlideEnd: (isFar) => {
        slideTo(row, 0)
        if (isFar) end()
      },
      onLongPress: () => end(),
    })
  }, [])
  return (
    <div className={styles.row}>
      <DeleteIcon className={styles.delete} />
      <div ref={surface} className={styles.surface}>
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
      </div>
    </div>
  )
}

const unknownAddress = { zhCN: '未知IP', zhTW: '未知 IP', en: 'Unknown IP' }
