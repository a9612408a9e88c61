import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { AlertKind } from '@/domain/alerts/AlertKind'
import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import { systemTones } from '@/domain/alerts/systemTones'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { showNote } from '@/shared/widgets/showNote'

interface Tone {
  /** Where it lies among the client's own files. */
  readonly asset: string
  readonly label: string
}

/** Puts a tone among those of the phone, which plays it when the client is in the background. */
export async function exportTone(kind: AlertKind, tone: Tone): Promise<void> {
  const isAgreed = await confirmSetting({
    title: fill(localized(texts.question), { label: tone.label }),
    message: localized(texts.explanation),
    confirmLabel: localized(texts.save),
  })
  if (!isAgreed) return
  if (!(await systemTones.add(tone))) return showNote(localized(texts.failed))
  const type = tone.asset.slice(tone.asset.lastIndexOf('.'))
  const isWanted = await confirmSetting({
    title: localized(texts.saved),
    message: `Notifications/Brindo/Brindo ${tone.label}${type}`,
    confirmLabel: localized(texts.chooseInSystem),
  })
  if (isWanted) await AndroidNotificationSettingsService.openChannel({ calls: kind !== 'message' })
}

const texts = {
  question: {
    zhCN: '保存「{label}」到系统通知音？',
    zhTW: '儲存「{label}」到系統通知音？',
    en: 'Save {label} to device notifications?',
  },
  explanation: {
    zhCN: 'Android 10 及以上可保存到 Notifications/Brindo。保存后需在系统通知设置中手动选择，不会更改默认铃声。',
    zhTW: 'Android 10 以上可儲存到 Notifications/Brindo。請在系統通知設定中手動選擇。',
    en: 'Android 10+ saves a copy in Notifications/Brindo. Select it in notification settings. Defaults are unchanged.',
  },
  save: { zhCN: '保存', zhTW: '儲存', en: 'Save' },
  saved: {
    zhCN: '已保存到系统通知音',
    zhTW: '已儲存到系統通知音',
    en: 'Saved to device notifications',
  },
  chooseInSystem: {
    zhCN: '去系统设置选择',
    zhTW: '前往系統設定選擇',
    en: 'Choose in system settings',
  },
  failed: {
    zhCN: '此设备未能保存系统通知音，仍可用作应用内铃声。',
    zhTW: '此裝置無法儲存系統通知音，仍可用作應用程式內鈴聲。',
    en: 'Device export failed. You can still use the tone in the app.',
  },
} satisfies Record<string, Texts>
