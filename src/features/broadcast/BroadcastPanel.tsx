import { useRef } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { attachmentName, type BroadcastAttachment } from '@/domain/broadcast/BroadcastAttachment'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { useGrowth } from '@/shared/utils/useGrowth'
import { Button } from '@/shared/widgets/Button'
import { confirm } from '@/shared/widgets/DialogContent'
import { IconButton } from '@/shared/widgets/IconButton'
import PhotoIcon from '~icons/ic/outline-image'
import VideoIcon from '~icons/ic/outline-movie'
import CloseIcon from '~icons/ic/round-close'
import CheckIcon from '~icons/ic/round-sync'
import styles from './BroadcastPanel.module.css'
import { broadcastProblems } from './broadcastProblems'
import { broadcastProvider } from './broadcastProvider'
import { pickBroadcastMedia } from './pickBroadcastMedia'
import { resultSummary } from './resultLabels'

/** What goes out, how far it has come, and the button that begins it. */
export function BroadcastPanel({ contacts }: { contacts: readonly ContactItem[] }) {
  useLanguage()
  const broadcast = useNotifier(broadcastProvider)
  const { results, attachment, isBusy, isStopped } = useWatch(broadcastProvider)
  const outcomes = [...results.values()]
  const hasUnknown = outcomes.includes('unknown')
  return (
    <footer className={styles.panel}>
      <p className={styles.summary} role="status">
        {outcomes.length > 0 ? resultSummary(outcomes) : localized(texts.explanation)}
      </p>
      {hasUnknown && (
        <p className={styles.warning}>
          {localized(attachment ? texts.unknown : texts.unknownText)}
        </p>
      )}
      {hasUnknown && attachment && (
        <Button
          look="text"
          icon={<CheckIcon />}
          disabled={isBusy}
          onClick={() => void broadcast.check()}
        >
          {localized(texts.check)}
        </Button>
      )}
      {attachment ? <Attachment attachment={attachment} /> : <Composer />}
      {isBusy && (
        <Button look="text" disabled={isStopped} onClick={() => broadcast.stop()}>
          {localized(texts.stop)}
        </Button>
      )}
      <SendButton contacts={contacts} />
    </footer>
  )
}

function Composer() {
  const container = useContainer()
  const broadcast = useNotifier(broadcastProvider)
  const { text: written, isBusy } = useWatch(broadcastProvider)
  const field = useRef<HTMLTextAreaElement>(null)
  useGrowth(field, written)
  const choose = async (kind: 'photo' | 'video') => {
    try {
      const chosen = await pickBroadcastMedia(kind)
      // The page may have closed, or another account signed in.
      if (chosen && broadcast.mounted) broadcast.choose(chosen)
    } catch (error) {
      console.debug('[Broadcast] File not taken:', error)
      if (container.notifier(broadcastProvider) === broadcast) {
        AppSnackBar.error(localized(broadcastProblems.notChosen))
      }
    }
  }
  const isTaken = isBusy || written.trim() !== ''
  return (
    <>
      <div className={styles.kinds}>
        <Button
          look="outlined"
          icon={<PhotoIcon />}
          disabled={isTaken}
          onClick={() => void choose('photo')}
        >
          {localized(texts.photo)}
        </Button>
        <Button
          look="outlined"
          icon={<VideoIcon />}
          disabled={isTaken}
          onClick={() => void choose('video')}
        >
          {text('video')}
        </Button>
      </div>
      <textarea
        ref={field}
        className={styles.text}
        rows={1}
        aria-label={localized(texts.hint)}
        placeholder={localized(texts.hint)}
        value={written}
        disabled={isBusy}
        onChange={({ target }) => broadcast.write(target.value)}
      />
    </>
  )
}

function Attachment({ attachment }: { attachment: BroadcastAttachment }) {
  const broadcast = useNotifier(broadcastProvider)
  const isBusy = useWatch(broadcastProvider, (state) => state.isBusy)
  return (
    <div className={styles.attachment}>
      {attachment.isVideo ? <VideoIcon /> : <PhotoIcon />}
      <span className={styles.file}>
        <span className={styles.name}>{attachmentName(attachment)}</span>
        {attachment.isCountdown && (
          <span className={styles.countdown}>{localized(texts.countdown)}</span>
        )}
      </span>
      <IconButton
        icon={<CloseIcon />}
        label={text('delete')}
        disabled={isBusy}
        onClick={() => void broadcast.dismiss()}
      />
    </div>
  )
}

function SendButton({ contacts }: { contacts: readonly ContactItem[] }) {
  const broadcast = useNotifier(broadcastProvider)
  const { selected, attachment, text: written, isBusy } = useWatch(broadcastProvider)
  const recipients = contacts.filter(({ stableKey }) => selected.has(stableKey))
  const isEmpty = !attachment && written.trim() === ''
  const send = async () => {
    const names = recipients.map(({ name }) => name).join('、')
    const agreed = await confirm({
      title: fill(localized(texts.question), { count: recipients.length }),
      message: attachment ? `${attachmentName(attachment)}\n${names}` : names,
      agree: localized(texts.agree),
    })
    if (agreed) await broadcast.send(recipients)
  }
  return (
    <Button
      wide
      disabled={isBusy || recipients.length === 0 || isEmpty}
      onClick={() => void send()}
    >
      {isBusy
        ? localized(texts.sending)
        : fill(localized(texts.send), { count: recipients.length })}
    </Button>
  )
}

const texts = {
  explanation: {
    zhCN: '分别发送到每位好友的私聊，不会创建群聊。',
    zhTW: '分別發送到每位好友的私聊，不會建立群聊。',
    en: 'Each friend receives a private message. No group is created.',
  },
  unknown: {
    zhCN: '待核对的好友不会自动重发。请先查看私聊，必要时勾选并用原消息编号重试。',
    zhTW: '待核對的好友不會自動重發。請先查看私聊，必要時勾選並用原訊息編號重試。',
    en: 'Check unconfirmed chats before selecting them to retry with the same message ID.',
  },
  /** A text that is sent again is another message. */
  unknownText: {
    zhCN: '待核对的好友可能已经收到。请先查看私聊，再决定是否重新发送。',
    zhTW: '待核對的好友可能已經收到。請先查看私聊，再決定是否重新傳送。',
    en: 'Unconfirmed friends may have got it. Check their chats before you send it again.',
  },
  check: {
    zhCN: '核对发送结果（不重发）',
    zhTW: '核對傳送結果（不重發）',
    en: 'Check without resending',
  },
  photo: { zhCN: '图片', zhTW: '圖片', en: 'Photo' },
  hint: { zhCN: '输入群发内容', zhTW: '輸入群發內容', en: 'Write a message' },
  countdown: {
    zhCN: '同步倒计时 · 每条私聊按各自发送时间开始',
    zhTW: '同步倒計時 · 每則私訊按各自傳送時間開始',
    en: 'Countdown starts when each private message is sent',
  },
  stop: { zhCN: '停止后续发送', zhTW: '停止後續傳送', en: 'Stop remaining sends' },
  sending: { zhCN: '发送中…', zhTW: '發送中…', en: 'Sending…' },
  send: { zhCN: '发送 ({count})', zhTW: '發送 ({count})', en: 'Send ({count})' },
  question: {
    zhCN: '分别发送给 {count} 位好友？',
    zhTW: '分別發送給 {count} 位好友？',
    en: 'Send separately to {count} {count:friend|friends}?',
  },
  agree: { zhCN: '确认发送', zhTW: '確認發送', en: 'Confirm' },
} satisfies Record<string, Texts>
