import { useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { Button } from '@/shared/widgets/Button'
import { TextField } from '@/shared/widgets/TextField'
import { useNotice } from './AuthForm'
import styles from './CodeRow.module.css'
import type { CodeSending } from './CodeSender'
import { SmsCode } from './SmsCode'
import { sendCodeLabel } from './sendCodeLabel'

interface Props {
  name: string
  label: string
  value: string
  onChange: (code: string) => void
  sending: CodeSending
  busy: boolean
  /** Whether the server can send text messages at all. */
  smsReady: boolean
  /** Answers whether a code is on its way. */
  onSend: () => Promise<boolean>
}

/** A code from a text message on an ordinary page, beside the button that asks for one. */
export function CodeRow(props: Props) {
  const { name, label, value, onChange, sending, busy, smsReady, onSend } = props
  useLanguage()
  const input = useRef<HTMLInputElement>(null)
  const notice = useNotice(name)
  const send = async () => {
    if (await onSend()) input.current?.focus()
  }
  return (
    <div className={styles.row}>
      <TextField
        {...SmsCode.input}
        ref={input}
        className={styles.field}
        name={name}
        label={label}
        value={value}
        onChange={(text) => onChange(SmsCode.digitsOf(text))}
        error={notice?.text}
        readOnly={busy}
      />
      <Button
        className={styles.send}
        disabled={!smsReady || busy || sending.secondsLeft > 0}
        onMouseDown={keepKeyboard}
        onClick={() => void send()}
      >
        {sendCodeLabel(sending)}
      </Button>
    </div>
  )
}
