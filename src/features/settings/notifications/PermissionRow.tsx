import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import { isNative } from '@/platform/shell'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { notificationAccessProvider } from './notificationAccessProvider'

/** Phones have a page for it. Browsers ask once; after a refusal only the user finds the way back. */
export function PermissionRow() {
  useLanguage()
  const access = useNotifier(notificationAccessProvider)
  const permission = useWatch(notificationAccessProvider, (state) => state.permission)
  const ask = async () => {
    await AndroidNotificationSettingsService.request()
    await access.refresh()
  }
  const open = () => void AndroidNotificationSettingsService.open()
  const askHere = permission === 'denied' ? () => void ask() : undefined
  const words = isNative() ? phoneWords : browserWords
  return (
    <PreferenceRow
      title={localized(title)}
      subtitle={localized(permission ? words[permission] : checking)}
      onTap={isNative() ? open : askHere}
    />
  )
}

const title = { zhCN: '允许系统通知', zhTW: '允許系統通知', en: 'Allow System Notifications' }
const checking = { zhCN: '正在检查', zhTW: '正在檢查', en: 'Checking' }

const phoneWords = {
  granted: { zhCN: '已允许', zhTW: '已允許', en: 'Allowed' },
  denied: {
    zhCN: '未允许，点击去开启',
    zhTW: '未允許，點擊去開啟',
    en: 'Not allowed, tap to enable',
  },
  blocked: {
    zhCN: '已关闭，点击去系统设置开启',
    zhTW: '已關閉，點擊前往系統設定開啟',
    en: 'Disabled, tap to open system settings',
  },
  unsupported: { zhCN: '不支持', zhTW: '不支援', en: 'Not supported' },
} satisfies Record<string, Texts>

const browserWords = {
  ...phoneWords,
  blocked: {
    zhCN: '浏览器已阻止通知。请打开地址栏旁的网站设置，将「通知」改为允许。',
    zhTW: '瀏覽器已封鎖通知。請開啟網址列旁的網站設定，將「通知」改為允許。',
    en: 'Your browser blocks them. Open the site settings next to the address and allow notifications.',
  },
  unsupported: {
    zhCN: '此浏览器无法显示通知。打开本页面时仍会有提示音。',
    zhTW: '此瀏覽器無法顯示通知。開啟本頁面時仍會有提示音。',
    en: 'This browser shows no notifications. You still hear a sound while this page is open.',
  },
} satisfies Record<string, Texts>
