import { type MouseEvent, useEffect, useMemo, useRef, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { momentPublisherProvider } from '@/domain/moments/publishing/momentPublisherProvider'
import { momentWritingProvider } from '@/domain/moments/publishing/momentWritingProvider'
import {
  canPublish,
  isEmptyMoment,
  type MomentComposeKind,
} from '@/domain/moments/publishing/WrittenMoment'
import type { EmojiPick } from '@/features/stickers/EmojiPick'
import { PanelEmojiPicker } from '@/features/stickers/PanelEmojiPicker'
import { hapticTick } from '@/platform/haptics'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { isOnButton } from '@/shared/utils/isOnButton'
import { AppBar } from '@/shared/widgets/AppBar'
import { Button } from '@/shared/widgets/Button'
import type { ComposerField } from '@/shared/widgets/writing/ComposerField'
import { PanelPlace } from '@/shared/widgets/writing/PanelPlace'
import { composeTexts } from '../composeTexts'
import { AudienceRow } from './AudienceRow'
import { ChosenMedia } from './ChosenMedia'
import { ChosenTopics } from './ChosenTopics'
import { ComposingScope, useComposing, useWriting } from './Composing'
import { LeftFromBefore } from './LeftFromBefore'
import { MomentField } from './MomentField'
import styles from './MomentPublishPage.module.css'
import { MoreOptions } from './MoreOptions'
import { publishingNewsProvider } from './publishingNewsProvider'
import { ReviewNotice } from './ReviewNotice'
import { UploadingStatus } from './UploadingStatus'

/** Where a moment is written. What is being published needs this page no more. */
export function MomentPublishPage({ kind }: { kind: MomentComposeKind }) {
  useLanguage()
  const container = useContainer()
  const isRestored = useWatch(momentWritingProvider(kind), (state) => state.isRestored)
  const field = useRef<ComposerField>(undefined)
  const [isEmojiOpen, showEmoji] = useState(false)
  const composing = useMemo(() => ({ kind, field, isEmojiOpen, showEmoji }), [kind, isEmojiOpen])

  useEffect(() => {
    container.read(publishingNewsProvider)
    const publisher = container.notifier(momentPublisherProvider(kind))
    void publisher.resume()
    return publisher.attend()
  }, [container, kind])

  const writing = useNotifier(momentWritingProvider(kind))
  useEffect(() => {
    if (!isRestored) return
    void writing.keep({ refusal: undefined })
    // An audience that was chosen for nothing does not wait for the next moment.
    if (isEmptyMoment(writing.state.written)) writing.clear()
  }, [writing, isRestored])

  /** A tap beside everything else brings the keyboard, or puts it away. */
  const tap = (event: MouseEvent) => {
    if (isOnButton(event) || event.target instanceof HTMLTextAreaElement) return
    if (isEmojiOpen) showEmoji(false)
    else field.current?.toggleFocus()
  }
  const pick = (emoji: EmojiPick) => {
    if (emoji.kind === 'emoji') field.current?.insert(emoji.emoji)
    else if (emoji.kind === 'delete') field.current?.deleteBackward()
    else AppSnackBar.show(localized(onlyEmojis))
  }
  return (
    <ComposingScope value={composing}>
      <AppBar title={localized(composeTexts[kind])} actions={<PostButton />} />
      {/* biome-ignore lint/a11y: the field and all buttons can be reached by the keyboard */}
      <div className={styles.body} onClick={tap}>
        {isRestored && (
          <>
            <LeftFromBefore />
            <MomentField />
            <ChosenMedia />
            <AudienceRow />
            <MoreOptions />
            <ReviewNotice />
            <UploadingStatus />
            <ChosenTopics />
          </>
        )}
      </div>
      <PanelPlace
        panel={isEmojiOpen ? 'emoji' : undefined}
        onClose={() => showEmoji(false)}
        onWrite={() => field.current?.focus()}
      >
        {() => <PanelEmojiPicker onPick={pick} />}
      </PanelPlace>
    </ComposingScope>
  )
}

function PostButton() {
  const { kind, showEmoji } = useComposing()
  const publisher = useNotifier(momentPublisherProvider(kind))
  const { written, isBusy, isAdding } = useWriting()
  const post = () => {
    hapticTick('medium')
    closeKeyboard()
    showEmoji(false)
    void publisher.start()
  }
  return (
    <Button
      className={styles.post}
      busy={isBusy}
      disabled={isAdding || !canPublish(kind, written)}
      onClick={post}
    >
      {localized({ zhCN: '发布', zhTW: '發佈', en: 'Post' })}
    </Button>
  )
}

const onlyEmojis = {
  zhCN: '动态文字中只能使用普通表情',
  zhTW: '動態文字中只能使用一般表情',
  en: 'Only ordinary emojis can stand in the text of a moment',
}
