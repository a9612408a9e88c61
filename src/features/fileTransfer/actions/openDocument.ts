import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { AssistantItem } from '@/domain/fileTransfer/AssistantItem'
import { validAssistantName } from '@/domain/fileTransfer/validAssistantName'
import { extensionOf } from '@/domain/messages/sending/mimeTypeOf'
import { showFileOptions } from '@/features/attachments/showFileOptions'
import { typedFile } from '@/features/attachments/typedFile'
import { openFileOutside, opensInTab } from '@/platform/openFileOutside'
import { isNative } from '@/platform/shell'
import type { Transfers } from '../Transfers'

const documents = ['pdf', 'txt', 'csv', 'docx', 'xlsx', 'pptx', 'mp3', 'wav', 'm4a']
const NOTHING_OPENS_IT = '没有可用的打开方式，请点右侧下载按钮保存'

/** Shows a document in another application, or in a tab of the browser. */
export async function openDocument(transfers: Transfers, item: AssistantItem): Promise<void> {
  const { name } = item
  const isDocument = name.includes('.') && documents.includes(extensionOf(name))
  if (!isDocument || !validAssistantName(name)) {
    return AppSnackBar.show('此格式不支持直接打开，请点右侧下载按钮保存')
  }
  // Browsers show few kinds; the others need not come for nothing.
  const canOpen = isNative() || opensInTab(typedFile(new File([], name)))
  if (!canOpen) return AppSnackBar.show(NOTHING_OPENS_IT)
  await transfers.withFile(item, open, '打开文件失败，请重试或下载保存')
}

async function open(file: File): Promise<void> {
  if (await openFileOutside(file)) return
  // The file was long on its way, and the engine wants another tap.
  if (opensInTab(file)) await showFileOptions(file)
  else AppSnackBar.show(NOTHING_OPENS_IT)
}
