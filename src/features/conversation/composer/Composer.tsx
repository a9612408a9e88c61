import { BurnAfterReadBanner } from './BurnAfterReadBanner'
import { ChatInputBar } from './ChatInputBar'
import styles from './Composer.module.css'
import { ComposerPanels } from './ComposerPanels'
import { StagedPictures } from './media/StagedPictures'
import { MentionPicker } from './mentions/MentionPicker'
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
      <ComposerPanels />
    </div>
  )
}
