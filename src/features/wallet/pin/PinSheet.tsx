import { useCallback, useEffect, useRef, useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { IconButton } from '@/shared/widgets/IconButton'
import CloseIcon from '~icons/ic/round-close'
import { KeyPad, type PadKey } from '../keypad/KeyPad'
import { useHardwareKeys } from '../keypad/useHardwareKeys'
import { PIN_LENGTH, PinBoxes } from './PinBoxes'
import styles from './PinSheet.module.css'

export interface PinQuestion {
  readonly title: string
  readonly subtitle: string
  readonly amount: string
}

/** Closes with six digits, whatever they are worth: the server decides when it is asked for the money. */
export function PinSheet({ title, subtitle, amount }: PinQuestion) {
  useLanguage()
  const close = useClose<string>()
  const [pin, setPin] = useState('')
  const press = useCallback(
    (key: PadKey) => {
      if (pin.length === PIN_LENGTH) return
      const typed = key === 'delete' ? pin.slice(0, -1) : pin + key
      setPin(typed)
      if (typed.length === PIN_LENGTH) close(typed)
    },
    [pin, close],
  )
  useHardwareKeys(press)
  const sheet = useRef<HTMLElement>(null)
  // A small phone with large letters has room for the question, or for what is typed.
  useEffect(() => {
    if (pin) sheet.current?.scrollIntoView({ block: 'end' })
  }, [pin])
  return (
    <section ref={sheet} className={styles.sheet}>
      <header className={styles.head}>
        <IconButton icon={<CloseIcon />} label={text('close')} onClick={() => close()} />
        <h2 className={styles.title}>{title}</h2>
      </header>
      <div className={styles.question} data-message="">
        <strong className={styles.amount}>{amount}</strong>
        <p className={styles.subtitle}>{subtitle}</p>
      </div>
      <div className={styles.boxes}>
        <PinBoxes count={pin.length} />
      </div>
      <div className={styles.keys}>
        <KeyPad onKey={press} />
      </div>
    </section>
  )
}
