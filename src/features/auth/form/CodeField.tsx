import { useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import CodeIcon from '~icons/ic/outline-sms'
import type { CodeSending } from './CodeSender'
import { type AuthFieldProps, MobileAuthField } from './MobileAuthField'
import styles from './MobileAuthField.module.css'
import { SmsCode } from './SmsCode'
import { sendCodeLabel } from './sendCodeLabel'

interface Props extends Pick<AuthFieldProps, 'hint' | 'value' | 'onChange'> {
  sending: CodeSending
  disabled?: boolean
  /** Answers whether a code is on its way. */
  onSend: () => Promise<boolean>
}

/** The code from a text message, with the button that asks for one. */
export function CodeField({ onChange, sending, disabled = false, onSend, ...field }: Props) {
  useLanguage()
  const input = useRef<HTMLInputElement>(null)
  const send = async () => {
    if (await onSend()) input.current?.focus()
  }
  return (
    <MobileAuthField
      {...SmsCode.input}
      {...field}
      ref={input}
      name="code"
      icon={<CodeIcon />}
      onChange={(text) => onChange(SmsCode.digitsOf(text))}
      trailing={
        <button
          type="button"
          className={styles.action}
          disabled={disabled || sending.busy || sending.secondsLeft > 0}
          onMouseDown={keepKeyboard}
          onClick={() => void send()}
        >
          {sendCodeLabel(sending)}
        </button>
      }
    />
  )
}
