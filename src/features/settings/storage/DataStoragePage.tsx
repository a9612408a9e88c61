import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { Spinner } from '@/shared/widgets/Spinner'
import { manageStorage } from './manageStorage'
import {
  clearCache,
  clearMediaCache,
  MEDIA_CACHE_LIMIT,
  storageInfoProvider,
} from './storageInfoProvider'
import { storageSizeText } from './storageSizeText'
import { UsageOverview } from './UsageOverview'
import { useClearing } from './useClearing'

/** What the client keeps on this device, and how to make room. */
export function DataStoragePage() {
  useLanguage()
  return (
    <PreferenceSurface title={text('data_and_storage')}>
      <PreferenceCaption text={text('storage')} />
      <Storage />
    </PreferenceSurface>
  )
}

function Storage() {
  useLanguage()
  const { status, value: info } = useWatch(storageInfoProvider)
  const unknown = status === 'failed' ? '–' : text('calculating')
  const cache = useClearing({
    title: text('clear_cache'),
    message: text('confirm_clear_cache'),
    clear: clearCache,
    done: text('cache_cleared'),
  })
  const media = useClearing({
    title: localized(texts.clearMedia),
    message: localized(texts.clearMediaQuestion),
    clear: clearMediaCache,
    done: localized(texts.mediaCleared),
  })
  const manage = async () => {
    if (await manageStorage(info)) cache.ask()
  }
  const limit = storageSizeText(MEDIA_CACHE_LIMIT)
  return (
    <PreferenceGroup>
      <UsageOverview info={info} unknown={unknown} />
      <PreferenceRow title={text('manage_storage_space')} onTap={() => void manage()} />
      <ClearRow
        title={text('clear_cache')}
        value={info ? storageSizeText(info.cacheBytes) : unknown}
        clearing={cache}
      />
      <ClearRow
        title={localized(texts.media)}
        value={info ? `${storageSizeText(info.mediaCacheBytes)} / ${limit}` : unknown}
        clearing={media}
      />
    </PreferenceGroup>
  )
}

interface ClearRowProps {
  title: string
  value: string
  clearing: ReturnType<typeof useClearing>
}

function ClearRow({ title, value, clearing: { isRunning, ask } }: ClearRowProps) {
  return (
    <PreferenceRow
      title={title}
      value={value}
      trailing={isRunning && <Spinner size={16} />}
      onTap={ask}
    />
  )
}

const texts = {
  media: { zhCN: '媒体缓存', zhTW: '媒體快取', en: 'Media cache' },
  clearMedia: { zhCN: '清除媒体缓存', zhTW: '清除媒體快取', en: 'Clear media cache' },
  clearMediaQuestion: {
    zhCN: '将删除已缓存的聊天图片和视频，再次查看时会重新下载，不影响聊天记录。',
    zhTW: '將刪除已快取的聊天圖片和影片，再次查看時會重新下載，不影響聊天記錄。',
    en: 'Cached chat images and videos will be removed. Viewing them again will download them again. Chat history is not affected.',
  },
  mediaCleared: { zhCN: '媒体缓存已清除', zhTW: '媒體快取已清除', en: 'Media cache cleared' },
} satisfies Record<string, Texts>
