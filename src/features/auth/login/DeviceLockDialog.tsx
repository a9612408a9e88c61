import { type FormEvent, useState } from 'react'
import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import LockIcon from '~icons/ic/outline-phonelink-lock'
import { SmsCode } from '../form/SmsCode'
import styles from './DeviceLockDialog.module.css'

/** Asks for the code that the server sent, since the account knows this device not yet. */
export function DeviceLockDialog({ ticket }: { ticket: string }) {
  useLanguage()
  const close = useClose()
  const auth = useNotifier(authServiceProvider)
  const [code, setCode] = useState('')
  const [verifying, setVerifying] = useState(false)
  const [error, setError] = useState<string>()

  const verify = async (event: FormEvent) => {
    event.preventDefault()
    if (code.length < 4) {
      setError(localized(texts.wrongCode))
      return
    }
    setVerifying(true)
    setError(undefined)
    const reply = await auth.verifyDeviceLockLogin({ code, ticket })
    // The right code opens the session, and the router leaves the sign-in pages.
    if (reply.code === 0) return
    setVerifying(false)
    setError(reply.message)
  }

  return (
    <form className={styles.dialog} noValidate onSubmit={(event) => void verify(event)}>
      <LockIcon className={styles.icon} />
      <h2 className={styles.title}>{localized(texts.title)}</h2>
      <p className={styles.message}>{localized(texts.message)}</p>
      <input
        {...SmsCode.input}
        className={styles.code}
        name="code"
        value={code}
        onChange={(event) => setCode(SmsCode.digitsOf(event.target.value))}
        placeholder={localized(texts.hint)}
        aria-label={localized(texts.hint)}
        aria-invalid={error !== undefined}
        enterKeyHint="done"
      />
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <div className={styles.actions}>
        <Button look="text" disabled={verifying} onClick={() => close()}>
          {text('cancel')}
        </Button>
        <Button look="text" type="submit" busy={verifying}>
          {localized(texts.verify)}
        </Button>
      </div>
    </form>
  )
}

const texts = {
  title: { zhCN: '新设备登录验证', zhTW: '新裝置登入驗證', en: 'New Device Verification' },
  message: {
    zhCN: '请输入短信验证码完成设备验证',
    zhTW: '請輸入簡訊驗證碼完成裝置驗證',
    en: 'Enter the SMS verification code to complete device verification',
  },
  hint: { zhCN: '6位验证码', zhTW: '6 位驗證碼', en: '6-digit code' },
  wrongCode: {
    zhCN: '请输入正确的验证码',
    zhTW: '請輸入正確的驗證碼',
    en: 'Enter a valid verification code',
  },
  verify: { zhCN: '验证', zhTW: '驗證', en: 'Verify' },
} satisfies Record<string, Texts>
