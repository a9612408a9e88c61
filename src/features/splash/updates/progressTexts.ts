import { fill, localized, type Texts } from '@/core/i18n/localized'
import { fileSizeText } from '@/core/utils/fileSizeText'
import type { HotUpdateProgress } from '@/domain/updates/HotUpdateSdkAdapter'

export function stageText({ message }: HotUpdateProgress): string {
  return localized(stages[message] ?? processing)
}

/** How much has come, and how fast. */
export function amountText(progress: HotUpdateProgress): string {
  const { receivedBytes, totalBytes, speedLabel } = progress
  const received = fileSizeText(receivedBytes)
  if (totalBytes > 0) {
    return [`${received} / ${fileSizeText(totalBytes)}`, speedLabel].filter(Boolean).join('  ·  ')
  }
  return receivedBytes > 0 ? fill(localized(downloaded), { size: received }) : ''
}

const processing = { zhCN: '正在处理更新…', zhTW: '正在處理更新…', en: 'Processing update…' }

const downloaded = { zhCN: '已下载：{size}', zhTW: '已下載：{size}', en: 'Downloaded: {size}' }

const stages: Readonly<Record<string, Texts>> = {
  preparing_apk_download: {
    zhCN: '正在选择下载线路…',
    zhTW: '正在選擇下載線路…',
    en: 'Choosing a download route…',
  },
  downloading_apk: { zhCN: '正在下载更新', zhTW: '正在下載更新', en: 'Downloading update' },
  verifying_apk: { zhCN: '正在校验安装包…', zhTW: '正在驗證安裝包…', en: 'Verifying download…' },
  awaiting_system_install_confirmation: {
    zhCN: '等待系统确认安装',
    zhTW: '等待系統確認安裝',
    en: 'Waiting for installation',
  },
}
