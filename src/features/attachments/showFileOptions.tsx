import { localized } from '@/core/i18n/localized'
import { canSaveToDevice, canShareFile, saveToDevice, share } from '@/platform/share'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import SaveIcon from '~icons/ic/round-save-alt'
import ShareIcon from '~icons/ic/round-share'

/** What can be done with a file that nothing here can show. */
export async function showFileOptions(file: File): Promise<void> {
  const handOn = {
    label: localized({ zhCN: '分享文件', zhTW: '分享檔案', en: 'Share file' }),
    icon: <ShareIcon />,
    onTap: () => void share({ files: [file] }),
  }
  const save = {
    label: localized({ zhCN: '保存文件', zhTW: '儲存檔案', en: 'Save file' }),
    icon: <SaveIcon />,
    onTap: () => saveToDevice(file, file.name),
  }
  await showActionSheet({
    title: file.name,
    message: localized(notShown),
    actions: [...(canShareFile(file) ? [handOn] : []), ...(canSaveToDevice() ? [save] : [])],
  })
}

const notShown = {
  zhCN: '无法在此预览这类文件',
  zhTW: '無法在此預覽這類檔案',
  en: 'Files of this kind cannot be shown here',
}
