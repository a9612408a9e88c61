import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { defaultSettings } from '@/domain/alerts/NotificationSoundSettings'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'

export function ResetRow() {
  useLanguage()
  const alerts = useNotifier(notificationSoundServiceProvider)
  const reset = async () => {
    const isAgreed = await confirmSetting({
      title: text('reset_all_notification_settings'),
      message: text('confirm_reset_notifications'),
      confirmLabel: text('reset'),
      destructive: true,
    })
    if (!isAgreed) return
    try {
      await alerts.saveSettings(defaultSettings)
      AppSnackBar.show(text('reset_to_default'))
    } catch {
      AppSnackBar.error(text('save_failed'))
    }
  }
  return (
    <PreferenceGroup>
      <PreferenceRow
        title={text('reset_all_notification_settings')}
        titleColor="var(--destructive)"
        onTap={() => void reset()}
      />
    </PreferenceGroup>
  )
}
