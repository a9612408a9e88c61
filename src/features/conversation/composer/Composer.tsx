import { BurnAfterReadBanner } from './BurnAfterReadBanner'
import { ChatInputBar } from './ChatInputBar'
import styles from './Composer.module.css'
import { StagedPictures } from './media/StagedPictures'
import { MentionPicker } from './mentions/MentionPicker'
import { PanelPlace } from './PanelPlace'
import { ReplyEditPreview } from './ReplyEditPreview'

/** Everything with which the user writes. */
export function Composer() {
  return (
    <div className={styles.composer}>
      <MentionPicker />
      <StagedPictures />
      <ReplyEditPreview />
      <BurnAfterReadBanner />
      <ChatInputBar />
      <PanelPlace />
    </div>
  )
}
