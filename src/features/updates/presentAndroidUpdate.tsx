import { globalProviderContainer } from '@/core/container/globalProviderContainer'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import type { HotUpdatePatch } from '@/domain/updates/HotUpdatePatch'
import {
  type HotUpdateApplyResult,
  hotUpdateSdkAdapterProvider,
} from '@/domain/updates/HotUpdateSdkAdapter'
import { confirm } from '@/shared/widgets/DialogContent'
import UpdateIcon from '~icons/ic/outline-system-update'
import { showUpdateBanner } from './showUpdateBanner'

/** Long enough for a way through the system's settings to be read. */
const SHOWN_FOR_MS = 5_000

let isOpen = false

/** Asks the user and installs the update, while the client can be used. One at a time. */
export async function presentAndroidUpdate(update: HotUpdatePatch): Promise<void> {
  if (isOpen) return
  isOpen = true
  try {
    if (await isWanted(update)) await install(update)
  } finally {
    isOpen = false
  }
}

function isWanted({ patchVersion, releaseNotes }: HotUpdatePatch): Promise<boolean> {
  const message = releaseNotes ? texts.notes : texts.released
  return confirm({
    icon: <UpdateIcon />,
    title: localized(texts.title),
    message: fill(localized(message), { version: patchVersion, notes: releaseNotes }),
    cancel: localized(texts.later),
    agree: localized(texts.download),
  })
}

async function install(update: HotUpdatePatch): Promise<void> {
  const adapter = globalProviderContainer()?.notifier(hotUpdateSdkAdapterProvider)
  if (!adapter) return
  const banner = showUpdateBanner()
  try {
    const result = await adapter.applyPatch(update, banner.update)
    AppSnackBar.show(localized(texts[outcomeOf(result)]), 'plain', SHOWN_FOR_MS)
  } finally {
    banner.remove()
  }
}

function outcomeOf({ success, message }: HotUpdateApplyResult) {
  if (success) return 'opened'
  return message === 'android_install_permission_required' ? 'notAllowed' : 'failed'
}

const texts = {
  title: { zhCN: '发现 Android 更新', zhTW: '發現 Android 更新', en: 'Android update found' },
  notes: {
    zhCN: '版本 {version}\n\n{notes}',
    zhTW: '版本 {version}\n\n{notes}',
    en: 'Version {version}\n\n{notes}',
  },
  released: {
    zhCN: '版本 {version} 已发布，是否下载并安装？',
    zhTW: '版本 {version} 已發布，是否下載並安裝？',
    en: 'Version {version} has been released. Download and install it?',
  },
  later: { zhCN: '稍后', zhTW: '稍後', en: 'Later' },
  download: { zhCN: '下载更新', zhTW: '下載更新', en: 'Download update' },
  opened: {
    zhCN: '系统安装确认已打开，请在系统窗口中确认。',
    zhTW: '系統安裝確認已開啟，請在系統視窗中確認。',
    en: 'The system asks whether to install the update. Please confirm there.',
  },
  notAllowed: {
    zhCN: '请在系统设置中允许“安装未知应用”，然后在“关于我们”里点“检查更新”。',
    zhTW: '請在系統設定中允許「安裝未知應用程式」，然後在「關於我們」裡點「檢查更新」。',
    en: 'Allow installing unknown apps in the system settings, then tap “Check for updates” under “About us”.',
  },
  failed: {
    zhCN: '更新失败，请稍后重试。',
    zhTW: '更新失敗，請稍後重試。',
    en: 'Update failed. Please try again later.',
  },
}
