import { type KeyboardEvent, useRef } from 'react'
import { useWatch } from '@/core/container/react'
import { hasTouchKeyboard } from '@/platform/display'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { useGrowth } from '@/shared/utils/useGrowth'
import { IconButton } from '@/shared/widgets/IconButton'
import PhotosIcon from '~icons/ic/outline-photo-library'
import FileIcon from '~icons/ic/round-attach-file'
import { useInbox, useTransfers } from '../InboxScope'
import { transfersProvider } from '../transfersProvider'
import { album, anyFile, chooseToSend } from './chooseToSend'
import styles from './TransferComposer.module.css'

interface Props {
  text: string
  onWrite: (text: string) => void
  /** Beside the conversations of a wide screen. */
  embedded: boolean
  onSent: (what: 'text' | 'file') => void
}

/** Where texts, photos and files are sent from; it rests while something is on its way or has failed. */
export function TransferComposer({ text, onWrite, embedded, onSent }: Props) {
  const transfers = useTransfers()
  const isResting = useWatch(
    transfersProvider(useInbox()),
    ({ isBusy, unsent }) => isBusy || unsent !== undefined,
  )
  const field = useRef<HTMLTextAreaElement>(null)
  useGrowth(field, text)

  const sendText = async () => {
    if (await transfers.sendText(text)) onSent('text')
  }
  const sendFile = async (source: typeof album) => {
    if (await chooseToSend(transfers, source)) onSent('file')
  }
  const sendByKey = (event: KeyboardEvent) => {
    const isMeant = event.key === 'Enter' && !event.shiftKey && !isForInputMethod(event)
    if (!isMeant || (hasTouchKeyboard() && !embedded)) return
    event.preventDefault()
    void sendText()
  }

  return (
    <div className={styles.bar}>
      {!embedded && (
        <IconButton
          icon={<PhotosIcon />}
          label="选择图片或视频"
          title="选择图片或视频"
          disabled={isResting}
          onClick={() => void sendFile(album)}
        />
      )}
      <textarea
        ref={field}
        className={styles.field}
        rows={1}
        value={text}
        placeholder="输入消息"
        aria-label="输入消息"
        readOnly={isResting}
        enterKeyHint={embedded ? 'send' : 'enter'}
        onChange={({ currentTarget }) => onWrite(currentTarget.value)}
        onKeyDown={sendByKey}
      />
      <IconButton
        icon={<FileIcon />}
        label="选择文件"
        title="选择文件"
        disabled={isResting}
        onClick={() => void sendFile(anyFile)}
      />
      <button
        type="button"
        className={styles.send}
        disabled={isResting || text.trim() === ''}
        onMouseDown={keepKeyboard}
        onClick={() => void sendText()}
      >
        发送
      </button>
    </div>
  )
}
