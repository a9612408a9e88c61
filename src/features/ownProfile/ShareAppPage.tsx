import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { productDownloadUri } from '@/core/utils/productDownloadUri'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { shareProductText } from '@/shared/utils/shareProductText'
import { Button } from '@/shared/widgets/Button'
import LinkIcon from '~icons/ic/round-link'
import { QrCardPage } from './qrCode/QrCardPage'

const LOGO = '/icon-512.png'

/** Leads others to this client when they scan it. */
export function ShareAppPage() {
  useLanguage()
  const name =
    useWatch(systemSettingsProvider, ({ value }) => value?.displayName) ?? defaultAppDisplayName
  const payload = productDownloadUri()?.href ?? ''
  return (
    <QrCardPage
      title={localized(texts.title)}
      picture={<img src={LOGO} alt="" width={80} height={80} />}
      card={{
        picture: LOGO,
        name,
        payload,
        hint: localized(texts.hint),
      }}
    >
      {payload && (
        <Button look="text" icon={<LinkIcon />} onClick={() => void shareProductText(name)}>
          {localized(texts.link)}
        </Button>
      )}
    </QrCardPage>
  )
}

const texts = {
  title: { zhCN: '分享 APP', zhTW: '分享 APP', en: 'Share app' },
  hint: { zhCN: '扫描二维码下载 APP', zhTW: '掃描二維碼下載 APP', en: 'Scan to download the app' },
  link: { zhCN: '分享下载链接', zhTW: '分享下載連結', en: 'Share download link' },
} satisfies Record<string, Texts>
