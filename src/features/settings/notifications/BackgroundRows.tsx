import { useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import {
  type BackgroundReminderStatus,
  BackgroundService,
} from '@/domain/background/BackgroundService'
import { openAppSettings } from '@/platform/openAppSettings'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
import { notificationAccessProvider } from './notificationAccessProvider'
import { TrialRow } from './TrialRow'

/** How the phone keeps the client reachable while nobody looks at it. */
export function BackgroundRows() {
  useLanguage()
  const status = useWatch(notificationAccessProvider, ({ background }) => background)
  return (
    <>
      {status?.available && <ConnectionRow status={status} />}
      {status?.trialAvailable && <TrialRow status={status} />}
      <PreferenceRow
        title={localized(texts.battery)}
        subtitle={localized(batteryHint(status))}
        onTap={() => void openBatterySettings()}
      />
    </>
  )
}

function ConnectionRow({ status }: { status: BackgroundReminderStatus }) {
  useLanguage()
  const access = useNotifier(notificationAccessProvider)
  const isChanging = useRef(false)
  const change = async (isOn: boolean) => {
    if (isChanging.current) return
    isChanging.current = true
    try {
      await setConnection(isOn)
      await access.refresh()
    } finally {
      isChanging.current = false
    }
  }
  const isStopped = status.enabled && !status.running
  const state = localized(isStopped ? texts.notRunning : texts.connectionHint)
  return (
    <SwitchRow
      title={localized(texts.connection)}
      subtitle={`${state}\n${localized(texts.makerHint)}`}
      on={status.enabled}
      onChange={(isOn) => void change(isOn)}
    />
  )
}

/** It shows a notification for as long as it runs, and cannot start without that right. */
async function setConnection(isOn: boolean): Promise<void> {
  if (isOn && !(await AndroidNotificationSettingsService.request())) {
    return AndroidNotificationSettingsService.open()
  }
  if (await BackgroundService.instance.setEnabled(isOn)) return
  AppSnackBar.show(localized(texts.notChanged))
}

async function openBatterySettings(): Promise<void> {
  if (!(await BackgroundService.instance.openBatterySettings())) await openAppSettings()
}

function batteryHint(status: BackgroundReminderStatus | undefined): Texts {
  if (status?.restricted) return texts.restricted
  return status?.batteryExempt ? texts.exempt : texts.notExempt
}

const texts = {
  connection: {
    zhCN: '保持后台消息连接',
    zhTW: '保持背景訊息連線',
    en: 'Keep chat connected in the background',
  },
  connectionHint: {
    zhCN: '锁屏时尝试保持连接，显示常驻通知，可能增加耗电。同时开启个推后，划掉应用时系统若允许，服务可继续运行。强行停止或系统清理后可能收不到提醒。',
    zhTW: '鎖定畫面時嘗試保持連線，顯示常駐通知，可能增加耗電。同時開啟個推後，滑掉應用程式時若系統允許，服務可繼續執行。強制停止或系統清理後可能收不到提醒。',
    en: 'Keeps a visible notification and may use more battery. With Getui also on, the service may continue after swiping away the app if allowed by the system. Force stop or system cleanup may interrupt alerts.',
  },
  notRunning: {
    zhCN: '当前未运行。请检查通知权限和后台限制，再重新开启。',
    zhTW: '目前未執行。請檢查通知權限和背景限制，再重新開啟。',
    en: 'Not running. Check notifications and battery limits, then turn it on again.',
  },
  makerHint: {
    zhCN: '华为手机：在「应用启动管理」中改为手动管理，允许自启动、关联启动和后台活动。',
    zhTW: '華為手機：在「應用程式啟動管理」中改為手動管理，允許自動啟動、關聯啟動和背景活動。',
    en: 'Huawei: in App launch, manage this app manually and allow auto-launch, secondary launch and background activity.',
  },
  notChanged: {
    zhCN: '无法更改后台连接。请确认已登录，并允许系统通知和「后台消息连接」通知。',
    zhTW: '無法變更背景連線。請確認已登入，並允許系統通知及背景連線通知。',
    en: 'Check sign-in, notification permission and the background chat notification channel.',
  },
  battery: {
    zhCN: '后台运行与电池设置',
    zhTW: '背景執行與電池設定',
    en: 'Background activity and battery',
  },
  restricted: {
    zhCN: '系统正在限制后台运行，可能延迟提醒。点按后查看「电池」或「应用启动管理」。',
    zhTW: '系統正在限制背景執行，可能延遲提醒。點按後查看電池設定。',
    en: 'Background activity is restricted. Check Battery or App launch settings.',
  },
  notExempt: {
    zhCN: '锁屏后提醒延迟？点按进入应用信息，在电池或启动管理中检查是否允许后台运行。',
    zhTW: '鎖定畫面後提醒延遲？點按進入應用程式資訊，檢查是否允許背景執行。',
    en: 'Delayed lock screen alerts? Open App info and check background activity under Battery or App launch.',
  },
  exempt: {
    zhCN: '已允许忽略电池优化。若仍有延迟，请检查应用启动管理。',
    zhTW: '已允許忽略電池最佳化。若仍有延遲，請檢查應用程式啟動管理。',
    en: 'Battery optimization is off. Check app launch settings if alerts are delayed.',
  },
} satisfies Record<string, Texts>
