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
  const { form, notifier, busy } = useAccountCode(change)
  useBackGuard(() => busy)
  const isDeletion = change === 'deletion'
  const actions = (
    <>
      <Button look="text" disabled={busy} onClick={() => close()}>
        {text('cancel')}
      </Button>
      <Button look="text" type="submit" destructive={isDeletion} busy={form.busy}>
        {text(isDeletion ? 'delete_account' : 'confirm_change')}
      </Button>
    </>
  )
  return (
    <AuthForm className={styles.form} notice={form.notice} onSubmit={() => void notifier.submit()}>
      <DialogContent
        title={localized(isDeletion ? texts.deletion : texts.password)}
        actions={actions}
      >
        <div className={styles.fields}>
          {isDeletion ? <DeletionFields /> : <PasswordFields />}
          <Outcome />
        </div>
      </DialogContent>
    </AuthForm>
  )
}

function useAccountCode(change: AccountChange) {
  const notifier = useNotifier(accountCodeProvider(change))
  const form = useWatch(accountCodeProvider(change))
  return { form, notifier, busy: form.busy || form.sending.busy }
}

function DeletionFields() {
  useLanguage()
  const { form, notifier, busy } = useAccountCode('deletion')
  return (
    <>
      <p>{localized(texts.instruction)}</p>
      <Field
        name="confirmation"
        placeholder={localized(texts.word)}
        autoCapitalize="characters"
        autoComplete="off"
        value={form.confirmation}
        onChange={(confirmation) => notifier.edit({ confirmation })}
        readOnly={busy}
      />
      <Code change="deletion" />
    </>
  )
}

function PasswordFields() {
  useLanguage()
  const { form, notifier, busy } = useAccountCode('password')
  const secret = { type: 'password', autoComplete: 'new-password', readOnly: busy }
  return (
    <>
      <Code change="password" />
      <Field
        {...secret}
        name="password"
        label={localized(texts.newPassword)}
        placeholder={localized(texts.length)}
        value={form.password}
        onChange={(password) => notifier.edit({ password })}
      />
      <Field
        {...secret}
        name="confirmation"
        label={localized(texts.repetition)}
        value={form.confirmation}
        onChange={(confirmation) => notifier.edit({ confirmation })}
      />
    </>
  )
}

function Code({ change }: { change: AccountChange }) {
  useLanguage()
  const { form, notifier, busy } = useAccountCode(change)
  return (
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
