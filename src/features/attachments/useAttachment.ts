import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import type { Attachment, AttachmentNotifier } from '@/domain/attachments/AttachmentNotifier'
import { attachmentProvider } from '@/domain/attachments/attachmentProvider'
import { BlockedAttachment } from '@/domain/attachments/downloadAttachment'
import { notOpened, openFile } from './openFile'

/** A file that somebody has sent. The first tap on it downloads it, the next one opens it. */
export function useAttachment({ source, name }: Attachment) {
  const provider = attachmentProvider({ source, name })
  const attachment = useNotifier(provider)
  const { status, progress } = useWatch(provider)
  return { status, progress, tap: () => (status === 'here' ? open(attachment) : load(attachment)) }
}

async function load(attachment: AttachmentNotifier): Promise<void> {
  try {
    await attachment.download()
  } catch (error) {
    tell(attachment, error, notLoaded)
  }
}

async function open(attachment: AttachmentNotifier): Promise<void> {
  try {
    await openFile(await attachment.file())
  } catch (error) {
    tell(attachment, error, notOpened)
  }
}

/** Whoever has signed out meanwhile wants no file any more. */
function tell({ mounted }: AttachmentNotifier, error: unknown, words: Texts): void {
  console.debug('[File]', error)
  if (!mounted) return
  if (error instanceof BlockedAttachment) AppSnackBar.warning(localized(blocked))
  else AppSnackBar.error(localized(words))
}

const notLoaded = {
  zhCN: '下载失败，请重试',
  zhTW: '下載失敗，請重試',
  en: 'Download failed. Please try again.',
}

const blocked = {
  zhCN: '商店版本不支持下载或分享应用安装包',
  zhTW: '商店版本不支援下載或分享應用程式安裝包',
  en: 'App package downloads and sharing are unavailable in this build.',
}
