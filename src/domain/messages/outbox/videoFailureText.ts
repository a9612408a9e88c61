import { localized } from '@/core/i18n/localized'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { SendFailure } from './SendFailure'
import { UnusableVideo } from './uploads/UnusableVideo'
import { VideoUploadFailure } from './uploads/VideoUploadFailure'

const interrupted = [-1, 408, 499, 502, 503, 504]
const LONGEST_MESSAGE = 80

/** Tells the user why a video was not sent. */
export function videoFailureText(error: unknown): string {
  if (error instanceof SendFailure) {
    return localizeServerMessage(error.message, { en: 'Video send failed.' })
  }
  if (error instanceof UnusableVideo) return localized(texts.unavailable)
  if (!(error instanceof VideoUploadFailure)) return localized(texts.failed)
  if (error.code === 413) return localized(texts.tooLarge)
  if (interrupted.includes(error.code)) return localized(texts.interrupted)
  const isShort = error.message !== '' && error.message.length <= LONGEST_MESSAGE
  if (!isShort) return localized(texts.failed)
  return localizeServerMessage(error.message, { en: 'Video upload failed.' })
}

const texts = {
  unavailable: {
    zhCN: '视频文件不可用，请重新选择',
    zhTW: '影片檔案無法使用，請重新選擇',
    en: 'Video unavailable. Choose the file again.',
  },
  tooLarge: {
    zhCN: '视频超过上传限制',
    zhTW: '影片超過上傳限制',
    en: 'Video exceeds the upload limit.',
  },
  interrupted: {
    zhCN: '上传中断，请检查网络',
    zhTW: '上傳中斷，請檢查網路',
    en: 'Upload interrupted. Check your connection.',
  },
  failed: { zhCN: '视频发送失败', zhTW: '影片傳送失敗', en: 'Video send failed.' },
}
