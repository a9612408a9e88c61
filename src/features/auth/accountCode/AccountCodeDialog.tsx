import type { InputHTMLAttributes } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useBackGuard, useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { TextField } from '@/shared/widgets/TextField'
import { AuthForm, useNotice } from '../form/AuthForm'
import { CodeRow } from '../form/CodeRow'
import styles from './AccountCodeDialog.module.css'
import { type AccountChange, accountCodeProvider } from './accountCodeProvider'

/** Asks for a code from a text message before the account gets another password, or is deleted. */
export function AccountCodeDialog({ change }: { change: AccountChange }) {
  useLanguage()
  const close = useClose()
  const form = useWatch(accountCodeProvider(change))
  const notifier = useNotifier(accountCodeProvider(change))
  const busy = form.busy || form.sending.busy
  useBackGuard(() => busy)
  const isDeletion = change === 'deletion'
  const confirmation = {
    name: 'confirmation',
    value: form.confirmation,
    onChange: (typed: string) => notifier.edit({ confirmation: typed }),
    readOnly: busy,
  }
  return (
    <AuthForm className={styles.form} notice={form.notice} onSubmit={() => void notifier.submit()}>
      <DialogContent
        title={localized(isDeletion ? texts.deletion : texts.password)}
        actions={
          <>
            <Button look="text" disabled={busy} onClick={() => close()}>
              {text('cancel')}
            </Button>
            <Button look="text" type="submit" destructive={isDeletion} busy={form.busy}>
              {text(isDeletion ? 'delete_account' : 'confirm_change')}
            </Button>
          </>
        }
      >
        <div className={styles.fields}>
          {isDeletion && (
            <>
              <p>{localized(texts.instruction)}</p>
              <Field
                {...confirmation}
                placeholder={localized(texts.word)}
                autoCapitalize="characters"
                autoComplete="off"
              />
            </>
          )}
          <CodeRow
            name="code"
            label={localized(texts.code)}
            value={form.code}
            onChange={(code) => notifier.edit({ code })}
            sending={form.sending}
            busy={busy}
            smsReady
            onSend={() => notifier.sendCode()}
          />
          {!isDeletion && (
            <>
              <Field
                name="password"
                type="password"
                autoComplete="new-password"
                label={localized(texts.newPassword)}
                placeholder={localized(texts.length)}
                value={form.password}
                onChange={(password) => notifier.edit({ password })}
                readOnly={busy}
              />
              <Field
                {...confirmation}
                type="password"
                autoComplete="new-password"
                label={localized(texts.repetition)}
              />
            </>
          )}
          <Outcome />
        </div>
      </DialogContent>
    </AuthForm>
  )
}

interface FieldProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'onChange'> {
  name: string
  label?: string
  value: string
  onChange: (typed: string) => void
}

function Field(props: FieldProps) {
  const notice = useNotice(props.name)
  return <TextField autoCorrect="off" spellCheck={false} error={notice?.text} {...props} />
}

/** What the server has said. */
function Outcome() {
  const notice = useNotice()
  return (
    <p className={notice?.isSuccess ? styles.success : styles.error} role="alert">
      {notice?.text}
    </p>
  )
}

const texts = {
  deletion: { zhCN: '确认删除', zhTW: '確認刪除', en: 'Confirm Deletion' },
  password: {
    zhCN: '短信修改登录密码',
    zhTW: '簡訊修改登入密碼',
    en: 'Reset Login Password by SMS',
  },
  instruction: {
    zhCN: '请输入 "DELETE" 和短信验证码确认删除账号',
    zhTW: '請輸入 "DELETE" 和簡訊驗證碼確認刪除帳號',
    en: 'Enter "DELETE" and the SMS verification code to confirm account deletion',
  },
  word: { zhCN: '输入 DELETE', zhTW: '輸入 DELETE', en: 'Type DELETE' },
  code: { zhCN: '短信验证码', zhTW: '簡訊驗證碼', en: 'SMS verification code' },
  newPassword: { zhCN: '新密码', zhTW: '新密碼', en: 'New Password' },
  length: { zhCN: '至少6位', zhTW: '至少 6 位', en: 'At least 6 characters' },
  repetition: { zhCN: '确认新密码', zhTW: '確認新密碼', en: 'Confirm New Password' },
} satisfies Record<string, Texts>
