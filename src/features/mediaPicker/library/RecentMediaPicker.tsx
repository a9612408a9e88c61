import { useEffect, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { LocalFile } from '@/platform/localFiles'
import type { LibraryContent, LibraryItem } from '@/platform/photoLibrary'
import { useClose, useTopCheck } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { useNear } from '@/shared/widgets/media/useNear'
import { Page } from '@/shared/widgets/Page'
import { LibraryTile } from './LibraryTile'
import styles from './RecentMediaPicker.module.css'
import { recentMediaProvider } from './recentMediaProvider'

/**
 * The newest photos and videos of the device. Closes with the chosen files; with none of them when the
 * user would rather have the system's own dialog.
 */
export function RecentMediaPicker({ content }: { content: LibraryContent }) {
  useLanguage()
  const close = useClose<readonly LocalFile[]>()
  const media = useNotifier(recentMediaProvider(content))
  const { items, chosen, isLoading, hasMore, hasFailed, isFinishing } = useWatch(
    recentMediaProvider(content),
  )
  const openAlbums = () => close([])
  return (
    <Page
      title={localized({ zhCN: '最近项目', zhTW: '最近項目', en: 'Recent' })}
      actions={
        <Button look="text" disabled={chosen.length > 0 || isFinishing} onClick={openAlbums}>
          {localized({ zhCN: '系统相册', zhTW: '系統相簿', en: 'Albums' })}
        </Button>
      }
      footer={<DoneButton content={content} />}
    >
      {(isLoading || isFinishing) && <LoadingBar />}
      {hasFailed && (
        <Button look="text" wide onClick={() => void media.loadMore()}>
          {localized({
            zhCN: '加载失败，点击重试',
            zhTW: '載入失敗，點擊重試',
            en: 'Tap to retry',
          })}
        </Button>
      )}
      <ul className={styles.grid}>
        {items.map((item) => (
          <RecentTile key={item.id} item={item} content={content} />
        ))}
      </ul>
      {items.length === 0 && !isLoading && (
        <div className={styles.nothing}>
          <Button look="outlined" onClick={openAlbums}>
            {localized(fromSystem)}
          </Button>
        </div>
      )}
      {hasMore && !hasFailed && <End key={items.length} onReached={() => void media.loadMore()} />}
    </Page>
  )
}

function RecentTile({ item, content }: { item: LibraryItem; content: LibraryContent }) {
  const media = useNotifier(recentMediaProvider(content))
  const number = useWatch(recentMediaProvider(content), ({ chosen }) => chosen.indexOf(item) + 1)
  const isFinishing = useWatch(recentMediaProvider(content), (state) => state.isFinishing)
  const choose = () => {
    if (!media.toggle(item)) AppSnackBar.show(localized(separately))
  }
  return <LibraryTile item={item} number={number} isDisabled={isFinishing} onChoose={choose} />
}

/** Below the last row; the next page is fetched before one gets there. */
function End({ onReached }: { onReached: () => void }) {
  const mark = useRef<HTMLDivElement>(null)
  const isNear = useNear(mark)
  useEffect(() => {
    if (isNear) onReached()
  }, [isNear, onReached])
  return <div ref={mark} className={styles.end} />
}

function DoneButton({ content }: { content: LibraryContent }) {
  const close = useClose<readonly LocalFile[]>()
  const isOnTop = useTopCheck()
  const media = useNotifier(recentMediaProvider(content))
  const { chosen, isFinishing } = useWatch(recentMediaProvider(content))
  const finish = async () => {
    try {
      const files = await media.finish()
      if (isOnTop()) close(files)
    } catch (error) {
      console.debug('[MediaPicker] File not fetched:', error)
      if (isOnTop()) AppSnackBar.show(localized(notFetched))
    }
  }
  const isSending = chosen.some(({ isVideo }) => isVideo)
  return (
    <div className={styles.footer}>
      <Button busy={isFinishing} disabled={chosen.length === 0} onClick={finish}>
        {text(isSending ? 'send' : 'done')}
        {chosen.length > 0 && ` (${chosen.length})`}
      </Button>
    </div>
  )
}

const fromSystem = {
  zhCN: '从系统相册选择',
  zhTW: '從系統相簿選擇',
  en: 'Choose from system photos',
}

const notFetched = {
  zhCN: '无法读取，请从系统相册选择',
  zhTW: '無法讀取，請從系統相簿選擇',
  en: 'Choose from system photos',
}

const separately = {
  zhCN: '图片和视频请分开发送',
  zhTW: '圖片和影片請分開傳送',
  en: 'Select photos and videos separately',
}
