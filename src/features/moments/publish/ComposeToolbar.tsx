import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { MOST_PHOTOS } from '@/domain/moments/publishing/WrittenMoment'
import { hapticTick } from '@/platform/haptics'
import { Spoken } from '@/shared/widgets/Spoken'
import CameraIcon from '~icons/ic/outline-camera-alt'
import EmojiIcon from '~icons/ic/outline-emoji-emotions'
import KeyboardIcon from '~icons/ic/outline-keyboard'
import PhotoIcon from '~icons/ic/outline-photo'
import AlbumIcon from '~icons/ic/outline-photo-library'
import VideoIcon from '~icons/ic/outline-videocam'
import MentionIcon from '~icons/ic/round-alternate-email'
import TopicIcon from '~icons/ic/round-tag'
import { ComposeToolButton } from './ComposeToolButton'
import styles from './ComposeToolbar.module.css'
import { useComposing, useWriting } from './Composing'
import { showWhole } from './showWhole'
import { useAddMedia } from './useAddMedia'
import { usePickMention } from './usePickMention'
import { usePickTopic } from './usePickTopic'

/** All that can be put into a moment, and how much is in it. */
export function ComposeToolbar() {
  const { kind } = useComposing()
  const { written, isBusy } = useWriting()
  const pickMention = usePickMention()
  const pickTopic = usePickTopic()
  return (
    <div ref={showWhole} className={styles.bar}>
      <EmojiTool />
      {kind === 'photos' ? <PhotoTools /> : <VideoTool />}
      <ComposeToolButton
        icon={<TopicIcon />}
        label={localized({ zhCN: '话题', zhTW: '話題', en: 'Topic' })}
        isDisabled={isBusy}
        onTap={pickTopic}
      />
      <ComposeToolButton
        icon={<MentionIcon />}
        label="@"
        name={localized({ zhCN: '提到联系人', zhTW: '提到聯絡人', en: 'Mention a contact' })}
        isDisabled={isBusy}
        onTap={pickMention}
      />
      {written.media.length > 0 && (
        <span className={styles.media} aria-hidden>
          {kind === 'video' ? <VideoIcon /> : <PhotoIcon />}
          {written.media.length}
        </span>
      )}
      {written.text !== '' && (
        <span className={styles.length}>
          {written.text.length}
          <Spoken>{localized({ zhCN: '个字符', zhTW: '個字元', en: 'characters' })}</Spoken>
        </span>
      )}
    </div>
  )
}

function EmojiTool() {
  const { field, isEmojiOpen, showEmoji } = useComposing()
  const toggle = () => {
    hapticTick('selection')
    if (isEmojiOpen) field.current?.focus()
    else field.current?.blur()
    showEmoji(!isEmojiOpen)
  }
  return (
    <ComposeToolButton
      icon={isEmojiOpen ? <KeyboardIcon /> : <EmojiIcon />}
      label={text('emoji')}
      isActive={isEmojiOpen}
      onTap={toggle}
    />
  )
}

function PhotoTools() {
  const { written, isBusy } = useWriting()
  const { pickPhotos, takePhoto } = useAddMedia()
  const count = written.media.length
  return (
    <>
      <ComposeToolButton
        icon={<AlbumIcon />}
        label={count > 0 ? `${count}/${MOST_PHOTOS}` : text('album')}
        name={fill(localized(album), { count })}
        isDisabled={isBusy}
        onTap={pickPhotos}
      />
      <ComposeToolButton
        icon={<CameraIcon />}
        label={localized({ zhCN: '拍照', zhTW: '拍照', en: 'Camera' })}
        isDisabled={isBusy || count === MOST_PHOTOS}
        onTap={takePhoto}
      />
    </>
  )
}

function VideoTool() {
  const { written, isBusy } = useWriting()
  const { pickVideo } = useAddMedia()
  return (
    <ComposeToolButton
      icon={<VideoIcon />}
      label={localized(written.media.length > 0 ? selected : video)}
      isDisabled={isBusy}
      onTap={pickVideo}
    />
  )
}

const album = {
  zhCN: '相册，已选 {count} 张',
  zhTW: '相簿，已選 {count} 張',
  en: 'Album, {count} selected',
}
const selected = { zhCN: '已选', zhTW: '已選', en: 'Selected' }
const video = { zhCN: '视频', zhTW: '影片', en: 'Video' }
