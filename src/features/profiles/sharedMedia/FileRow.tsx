import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { fileSizeText } from '@/core/utils/fileSizeText'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'
import { copyText } from '@/platform/clipboard'
import { FileTile } from '@/shared/widgets/files/FileTile'
import { SharedRow } from './SharedRow'
import { sharedBy } from './sharedBy'

/** A shared file; a tap copies its link. */
export function FileRow({ item }: { item: ChatMediaItem }) {
  const { fileName, fileSize = 0, fileUrl } = item
  const copyLink = async (url: string) => {
    const isCopied = await copyText(url)
    AppSnackBar.show(isCopied ? localized(linkCopied) : text('failed'))
  }
  return (
    <SharedRow
      leading={<FileTile name={fileName ?? ''} status="away" progress={0} />}
      title={fileName || localized(unknownFile)}
      subtitle={`${fileSizeText(fileSize)} · ${sharedBy(item)}`}
      onTap={fileUrl ? () => void copyLink(fileUrl) : undefined}
    />
  )
}

const unknownFile = { zhCN: '未知文件', zhTW: '未知檔案', en: 'Unknown File' }
const linkCopied = { zhCN: '文件链接已复制', zhTW: '檔案連結已複製', en: 'File link copied' }
