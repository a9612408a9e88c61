import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import type { AlertSwitchName } from '@/domain/alerts/NotificationSoundSettings'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'

interface Props {
  name: AlertSwitchName
  title: string
  subtitle?: string
}

/** One of the switches that say what calls the user, and how. */
export function AlertSwitch({ name, ...words }: Props) {
  const alerts = useNotifier(notificationSoundServiceProvider)
  const isOn = useWatch(notificationSoundServiceProvider, (settings) => settings[name])
  const change = (next: boolean) =>
    alerts.saveSettings({ [name]: next }).catch(() => AppSnackBar.error(text('save_failed')))
  return <SwitchRow {...words} on={isOn} onChange={(next) => void change(next)} />
}
