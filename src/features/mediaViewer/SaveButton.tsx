import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { mediaFile } from '@/domain/media/mediaFile'
import { hasAlbum, isRefusedByUser, saveToAlbum } from '@/platform/album'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import DoneIcon from '~icons/ic/round-check'
import SaveIcon from '~icons/ic/round-download'

interface Props {
  source: string
  kind: 'photo' | 'video'
}

const icons = { idle: <SaveIcon />, saving: <Spinner size={20} />, saved: <DoneIcon /> }

/** Puts a photo or video into the album of the device. */
export function SaveButton({ source, kind }: Props) {
  useLanguage()
  const [state, setState] = useState<keyof typeof icons>('idle')
  const save = async () => {
    if (state !== 'idle') return
    setState('saving')
    try {
      const file = await mediaFile(source, { video: kind === 'video' })
      await saveToAlbum(file)
      setState('saved')
      if (hasAlbum()) AppSnackBar.success(localized(texts[kind].saved))
    } catch (error) {
      console.debug('[Media] Not saved:', error)
      setState('idle')
      if (isRefusedByUser(error)) AppSnackBar.warning(localized(texts[kind].refused))
      else AppSnackBar.error(localized(texts[kind].failed))
    }
  }
  return (
    <IconButton
      icon={icons[state]}
      label={localized(texts[kind].label)}
      aria-disabled={state !== 'idle'}
      onClick={() => void save()}
    />
  )
}

const texts = {
  photo: {
    label: { zhCN: '保存图片', zhTW: '儲存圖片', en: 'Save image' },
    saved: { zhCN: '已保存到相册', zhTW: '已儲存到相簿', en: 'Saved to album' },
    refused: {
      zhCN: '需要相册权限才能保存图片',
      zhTW: '需要相簿權限才能儲存圖片',
      en: 'Photo library permission is required to save images',
    },
    failed: {
      zhCN: '保存失败，请重试',
      zhTW: '儲存失敗，請重試',
      en: 'Save failed. Please try again.',
    },
  },
  video: {
    label: { zhCN: '保存视频', zhTW: '儲存影片', en: 'Save video' },
    saved: { zhCN: '视频已保存到相册', zhTW: '影片已儲存到相簿', en: 'Video saved to album' },
    refused: {
      zhCN: '需要相册权限才能保存视频',
      zhTW: '需要相簿權限才能儲存影片',
      en: 'Photo library permission is required to save videos',
    },
    failed: {
      zhCN: '保存失败，请重启应用后重试',
      zhTW: '儲存失敗，請重新啟動應用後再試',
      en: 'Save failed. Restart the app and try again.',
    },
  },
}
