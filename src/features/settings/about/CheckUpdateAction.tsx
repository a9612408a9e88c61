import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { hotUpdateServiceProvider } from '@/domain/updates/hotUpdateServiceProvider'
import { type AppPackage, appPackage } from '@/platform/device'
import { platformName } from '@/platform/shell'
import { useOpenCheck } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { Spinner } from '@/shared/widgets/Spinner'
import UpdateIcon from '~icons/ic/outline-system-update'

/** Offers the newest version, or says how it comes. */
export function CheckUpdateAction() {
  useLanguage()
  const container = useContainer()
  const isPageOpen = useOpenCheck()
  const [isChecking, setIsChecking] = useState(false)

  const findUpdate = ({ version, buildNumber }: AppPackage) =>
    container
      .notifier(hotUpdateServiceProvider)
      .checkPatch(version, buildNumber, container.read(accountProvider), { manual: true })

  const check = async () => {
    const update = await findUpdate(await appPackage())
    if (!isPageOpen()) return
    if (!update) return AppSnackBar.show(localized(texts.newest))
    const { presentAndroidUpdate } = await import('@/features/updates/presentAndroidUpdate')
    await presentAndroidUpdate(update)
  }

  const checkOrTell = async () => {
    const platform = platformName()
    if (platform !== 'android') return AppSnackBar.info(localized(texts[platform]))
    setIsChecking(true)
    await check().catch(() => isPageOpen() && AppSnackBar.error(localized(texts.failed)))
    setIsChecking(false)
  }

  return (
    <Button
      look="text"
      icon={isChecking ? <Spinner size={16} /> : <UpdateIcon width={19} height={19} />}
      aria-disabled={isChecking}
      onClick={isChecking ? undefined : checkOrTell}
    >
      {localized(isChecking ? texts.checking : texts.check)}
    </Button>
  )
}

const texts = {
  check: { zhCN: '检查更新', zhTW: '檢查更新', en: 'Check for updates' },
  checking: { zhCN: '检查中…', zhTW: '檢查中…', en: 'Checking…' },
  newest: { zhCN: '已是最新版本', zhTW: '已是最新版本', en: 'You’re up to date' },
  failed: {
    zhCN: '检查更新失败，请稍后重试',
    zhTW: '檢查更新失敗，請稍後重試',
    en: 'Could not check for updates. Please try again.',
  },
  web: {
    zhCN: '无需更新：下次打开时自动使用最新版本',
    zhTW: '無需更新：下次開啟時自動使用最新版本',
    en: 'The newest version comes with the next load',
  },
  ios: {
    zhCN: '请在 App Store 中更新',
    zhTW: '請在 App Store 中更新',
    en: 'New versions come from the App Store',
  },
} satisfies Record<string, Texts>
