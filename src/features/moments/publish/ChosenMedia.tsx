import { fill, localized } from '@/core/i18n/localized'
import { hapticTick } from '@/platform/haptics'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { IconButton } from '@/shared/widgets/IconButton'
import { LocalThumbnail } from '@/shared/widgets/media/LocalThumbnail'
import { Spinner } from '@/shared/widgets/Spinner'
import PhotoIcon from '~icons/ic/outline-photo'
import VideoIcon from '~icons/ic/outline-videocam'
import AddIcon from '~icons/ic/round-add'
import CloseIcon from '~icons/ic/round-close'
import PlayIcon from '~icons/ic/round-play-arrow'
import { TimelinePickerGrid } from '../layout/TimelinePickerGrid'
import styles from './ChosenMedia.module.css'
import { useComposing, useWriting } from './Composing'
import { useAddMedia } from './useAddMedia'

/** The photos or the video of the moment, and the way to more of them. */
export function ChosenMedia() {
  const { kind } = useComposing()
  const { written, isBusy, isAdding } = useWriting()
  const { media } = written
  const { pickPhotos, pickVideo } = useAddMedia()
  const isVideo = kind === 'video'
  if (isVideo && media.length > 0) return <ChosenVideo path={media[0]!} />
  const add = (
    <button
      type="button"
      className={styles.add}
      disabled={isBusy}
      aria-busy={isAdding}
      onClick={() => void (isVideo ? pickVideo() : pickPhotos())}
    >
      {isAdding ? <Spinner size={36} /> : <AddIcon />}
      {localized(isVideo ? addVideo : addPhotos)}
    </button>
  )
  return (
    <TimelinePickerGrid addButton={add}>
      {media.map((path, index) => (
        <figure key={path} ref={passFocusOn} className={styles.photo}>
          <LocalThumbnail path={path} placeholder={<PhotoIcon />} />
          <RemoveButton path={path} label={fill(localized(removePhoto), { number: index + 1 })} />
          {media.length > 1 && <span className={styles.number}>{index + 1}</span>}
        </figure>
      ))}
    </TimelinePickerGrid>
  )
}

function ChosenVideo({ path }: { path: string }) {
  const { written, isCoverComing } = useWriting()
  const { cover } = written
  return (
    <figure ref={passFocusOn} className={styles.video}>
      {cover && <LocalThumbnail path={cover} placeholder={null} />}
      {isCoverComing ? <Spinner /> : <PlayIcon className={styles.play} />}
      <figcaption className={styles.tag}>
        <VideoIcon />
        {localized({ zhCN: '视频', zhTW: '影片', en: 'Video' })}
      </figcaption>
      <RemoveButton path={path} label={localized(removeVideo)} />
    </figure>
  )
}

function RemoveButton({ path, label }: { path: string; label: string }) {
  const { writing, isBusy } = useWriting()
  const remove = () => {
    hapticTick('selection')
    writing.removeMedia(path)
  }
  return (
    <IconButton
      className={styles.remove}
      icon={<CloseIcon />}
      label={label}
      disabled={isBusy}
      onClick={remove}
    />
  )
}

const addPhotos = { zhCN: '添加图片', zhTW: '新增圖片', en: 'Add photos' }
const addVideo = { zhCN: '添加视频', zhTW: '新增影片', en: 'Add video' }
const removePhoto = {
  zhCN: '移除图片 {number}',
  zhTW: '移除圖片 {number}',
  en: 'Remove photo {number}',
}
const removeVideo = { zhCN: '移除视频', zhTW: '移除影片', en: 'Remove video' }
