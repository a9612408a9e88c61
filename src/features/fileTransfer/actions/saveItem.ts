import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { AssistantItem } from '@/domain/fileTransfer/AssistantItem'
import { assistantMedia } from '@/domain/fileTransfer/assistantMedia'
import { hasAlbum, isRefusedByUser, saveToAlbum } from '@/platform/album'
import { canSaveToDevice, isShareLeft, openShareSheet, saveToDevice } from '@/platform/share'
import type { Transfers } from '../Transfers'

const LARGE = 128 * 1024 * 1024

/** Puts a photo or video into the album, and any other file where the user wants to have it. */
export function saveItem(transfers: Transfers, item: AssistantItem): Promise<void> {
  const isMedia = assistantMedia(item.name) !== 'file'
  return transfers.withFile(item, hasAlbum() && isMedia ? keepMedia : keepFile, '保存失败，请重试')
}

async function keepMedia(file: File): Promise<void> {
  try {
    await saveToAlbum(file)
  } catch (error) {
    if (!isRefusedByUser(error)) throw error
    return AppSnackBar.show('需要相册权限才能保存')
  }
  const isVideo = assistantMedia(file.name) === 'video'
  AppSnackBar.show(isVideo ? '视频已保存到相册' : '图片已保存到相册')
}

/** A browser tells nothing of its downloads, and a phone saves files from its share sheet. */
async function keepFile(file: File): Promise<void> {
  if (canSaveToDevice()) return saveToDevice(file, file.name)
  if (file.size > LARGE) AppSnackBar.show('文件较大，已打开分享面板，请选择保存到文件')
  try {
    await openShareSheet({ files: [file] })
  } catch (error) {
    if (!isShareLeft(error)) throw error
  }
}
