import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import InfoIcon from '~icons/ic/outline-info'
import styles from './ReviewNotice.module.css'

export function ReviewNotice() {
  const service = useNotifier(systemSettingsServiceProvider)
  const isReviewed = useWatch(
    systemSettingsProvider,
    ({ value }) => value?.momentPostReviewEnabled === true,
  )
  // It may have been changed a moment ago.
  useEffect(() => void service.getSettings({ forceRefresh: true }), [service])
  if (!isReviewed) return null
  return (
    <p className={styles.notice}>
      <InfoIcon />
      {localized({
        zhCN: '当前发布后需要审核',
        zhTW: '目前發佈後需要審核',
        en: 'Posts currently require review',
      })}
    </p>
  )
}
