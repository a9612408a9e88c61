import type { Texts } from '@/core/i18n/localized'

/** What people read about an update that the client installs itself. */
export const patchTexts = {
  restart: { zhCN: '需要重启', zhTW: '需要重新啟動', en: 'Restart Required' },
  versionIsReady: {
    zhCN: '补丁 {version} 已准备完成，请重启应用后生效。',
    zhTW: '補丁 {version} 已準備完成，請重新啟動應用後生效。',
    en: 'Patch {version} is ready. Restart the app to apply it.',
  },
  isReady: {
    zhCN: '更新包已准备完成，请重启应用后生效。',
    zhTW: '更新包已準備完成，請重新啟動應用後生效。',
    en: 'The update package is ready. Restart the app to apply it.',
  },
  failed: { zhCN: '热更新失败', zhTW: '熱更新失敗', en: 'Hot Update Failed' },
  unavailable: { zhCN: '热更新不可用', zhTW: '熱更新不可用', en: 'Hot Update Unavailable' },
  tryLater: {
    zhCN: '当前无法完成更新，请稍后重试。',
    zhTW: '目前無法完成更新，請稍後重試。',
    en: 'Unable to complete the update right now. Please try again later.',
  },
  /** For whoever cannot go on without the update. */
  demands: {
    sdk_not_available: {
      zhCN: '检测到必须更新，但当前设备不支持所需的安装通道。',
      zhTW: '偵測到必須更新，但目前裝置不支援所需的安裝通道。',
      en: 'A required update was detected, but this device does not support the required install channel.',
    },
    sdk_not_integrated: {
      zhCN: '检测到必须更新，但当前安装包未集成所需的热更新能力。',
      zhTW: '偵測到必須更新，但目前安裝包未整合所需的熱更新能力。',
      en: 'A required update was detected, but this build does not include the required hot update capability.',
    },
    apply_failed: {
      zhCN: '必须更新安装失败，请稍后重试。',
      zhTW: '必須更新安裝失敗，請稍後重試。',
      en: 'Required update installation failed. Please try again later.',
    },
    install_started: {
      zhCN: '必须更新包已准备完成，请重启应用或按系统提示完成安装后继续。',
      zhTW: '必須更新包已準備完成，請重新啟動應用或依系統提示完成安裝後繼續。',
      en: 'The required update package is ready. Restart the app or follow the system prompt to finish installation before continuing.',
    },
  },
} satisfies Record<string, Texts | Record<string, Texts>>

/** Why an update failed, by its code; nothing for codes that would tell people nothing. */
export function failureReason(code: string): Texts | undefined {
  return reasons.find(([pattern]) => pattern.test(code))?.[1]
}

/** The first one that fits counts. */
const reasons: readonly (readonly [RegExp, Texts])[] = [
  [
    /install_permission_required/i,
    {
      zhCN: '请在系统设置中允许本应用安装未知应用，然后重新点击更新。',
      zhTW: '請在系統設定中允許本應用程式安裝未知應用程式，然後重新點擊更新。',
      en: 'Allow this app to install unknown apps in system settings, then retry the update.',
    },
  ],
  [
    /hash_mismatch/i,
    {
      zhCN: '更新包校验失败，已停止安装。请重新下载。',
      zhTW: '更新包校驗失敗，已停止安裝。請重新下載。',
      en: 'The update package failed verification and was not installed. Download it again.',
    },
  ],
  [
    /sdk_not_available|channel_not_supported/i,
    {
      zhCN: '当前设备暂不支持热更新通道。',
      zhTW: '目前裝置暫不支援熱更新通道。',
      en: 'This device does not currently support the hot update channel.',
    },
  ],
  [
    /sdk_not_integrated/i,
    {
      zhCN: '当前安装包未集成所需的热更新能力。',
      zhTW: '目前安裝包未整合所需的熱更新能力。',
      en: 'This build does not include the required hot update capability.',
    },
  ],
  [
    /download_failed|timeout|network|socket/i,
    {
      zhCN: '网络不稳定导致补丁安装失败，请稍后再试。',
      zhTW: '網路不穩定導致補丁安裝失敗，請稍後再試。',
      en: 'Patch installation failed due to an unstable network. Please try again later.',
    },
  ],
]
