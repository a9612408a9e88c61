import { productDownloadUri } from '@/core/utils/productDownloadUri'
import { shareText } from './shareText'

/** Tells others under which name and where they get this client. */
export function shareProductText(name: string): Promise<void> {
  const link = productDownloadUri()?.href ?? ''
  return shareText({ title: name, text: `${name}\n${link}`.trim() }, notOpened)
}

const notOpened = {
  zhCN: '无法打开分享，请稍后重试',
  zhTW: '無法開啟分享，請稍後重試',
  en: 'Unable to open sharing. Please try again.',
}
