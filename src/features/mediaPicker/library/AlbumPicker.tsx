import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { hapticTick } from '@/platform/haptics'
import type { LocalFile } from '@/platform/localFiles'
import type { LibraryItem } from '@/platform/photoLibrary'
import { useClose, useOpenCheck } from '@/shared/router/page'
import { AppBar } from '@/shared/widgets/AppBar'
import { Button } from '@/shared/widgets/Button'
import { IconButton } from '@/shared/widgets/IconButton'
import { ErrorState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import PhotosIcon from '~icons/ic/outline-photo-library'
import NoVideoIcon from '~icons/ic/outline-videocam-off'
import CloseIcon from '~icons/ic/round-close'
import ArrowIcon from '~icons/ic/round-keyboard-arrow-down'
import { albumProvider } from '../albums/albumProvider'
import { pickAlbum } from '../albums/pickAlbum'
import styles from './AlbumPicker.module.css'
import { LibraryTile } from './LibraryTile'
import { selectUpTo } from './selectUpTo'

interface Props {
  content: 'images' | 'videos'
  /** How many can be chosen. */
  most: number
}

/** The albums of the device. Closes with the chosen files, in the order in which they were chosen. */
export function AlbumPicker({ content, most }: Props) {
  useLanguage()
  const close = useClose<readonly LocalFile[]>()
  const provider = albumProvider({ content, most })
  const album = useNotifier(provider)
  const { items, chosen, isLoading, hasFailed, isFinishing } = useWatch(provider)
  const choose = (item: LibraryItem) => {
    hapticTick('selection')
    if (!album.toggle(item)) {
      AppSnackBar.show(fill(localized(selectUpTo), { count: most }), 'plain', REFUSAL_SHOWN_FOR_MS)
    }
  }
  return (
    <>
      <AppBar
        leading={<IconButton icon={<CloseIcon />} label={text('close')} onClick={() => close()} />}
        title={<AlbumButton {...{ content, most }} />}
        actions={chosen.length > 0 && <DoneButton {...{ content, most }} />}
      />
      <div className={styles.body}>
        {items.length > 0 && (
          <ul className={styles.grid}>
            {items.map((item) => (
              <LibraryTile
                key={item.id}
                item={item}
                number={chosen.findIndex(({ id }) => id === item.id) + 1}
                isDisabled={isFinishing}
                onChoose={() => choose(item)}
              />
            ))}
          </ul>
        )}
        {isLoading && <MobileStatusView loading message={localized(loading)} />}
        {hasFailed && <ErrorState message={localized(failed)} onRetry={() => void album.retry()} />}
        {items.length === 0 && !isLoading && !hasFailed && <NothingHere content={content} />}
      </div>
    </>
  )
}

/** Milliseconds. */
const REFUSAL_SHOWN_FOR_MS = 1_000

/** Names the album that is shown, and leads to the others. */
function AlbumButton(props: Props) {
  const album = useNotifier(albumProvider(props))
  const { albums, current } = useWatch(albumProvider(props))
  const choose = async () => {
    const next = await pickAlbum(albums, current)
    if (next) await album.open(next)
  }
  return (
    <button type="button" className={styles.album} onClick={choose}>
      <span className={styles.name}>{current?.name ?? text('album')}</span>
      <ArrowIcon />
    </button>
  )
}

function DoneButton(props: Props) {
  const close = useClose<readonly LocalFile[]>()
  const isOpen = useOpenCheck()
  const album = useNotifier(albumProvider(props))
  const { chosen, isFinishing } = useWatch(albumProvider(props))
  const finish = async () => {
    hapticTick('medium')
    const files = await album.finish()
    if (isOpen()) close(files)
  }
  return (
    <Button className={styles.done} busy={isFinishing} onClick={finish}>
      {text('done')} ({chosen.length})
    </Button>
  )
}

function NothingHere({ content }: Pick<Props, 'content'>) {
  return content === 'videos' ? (
    <SocialEmptyState icon={<NoVideoIcon />} title={localized(noVideos)} />
  ) : (
    <SocialEmptyState icon={<PhotosIcon />} title={localized(noPhotos)} />
  )
}

const loading = { zhCN: '加载中...', zhTW: '載入中...', en: 'Loading...' }
const failed = {
  zhCN: '无法读取相册，请重试',
  zhTW: '無法讀取相簿，請重試',
  en: 'Your photos could not be read. Please try again.',
}
const noPhotos = { zhCN: '暂无照片', zhTW: '暫無照片', en: 'No photos' }
const noVideos = { zhCN: '暂无视频', zhTW: '暫無影片', en: 'No videos' }
