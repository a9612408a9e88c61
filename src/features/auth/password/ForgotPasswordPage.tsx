import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { AuthForm } from '../form/AuthForm'
import { CodeField } from '../form/CodeField'
import { MobileAuthButton } from '../form/MobileAuthButton'
import { MobileAuthSurface } from '../form/MobileAuthSurface'
import { PasswordField } from '../form/PasswordField'
import { PhoneField } from '../form/PhoneField'
import { type ResetResult, resetPasswordProvider } from './resetPasswordProvider'

/** Sets a new password; closes with the account that it belongs to. */
export function ForgotPasswordPage() {
  useLanguage()
  const close = useClose<ResetResult>()
  const reset = useNotifier(resetPasswordProvider)
  const form = useWatch(resetPasswordProvider)
  const { phone, code, password, confirmation } = form
  const submit = async () => {
    const result = await reset.submit()
    if (result) close(result)
  }
  return (
    <MobileAuthSurface title={localized(texts.title)} gap={72} onClose={() => close()}>
      <AuthForm notice={form.notice} onSubmit={() => void submit()}>
        <PhoneField
          hint={localized(texts.phone)}
          value={phone}
          onChange={(typed) => reset.edit({ phone: typed })}
        />
        <CodeField
          hint={localized(texts.code)}
          value={code}
          onChange={(typed) => reset.edit({ code: typed })}
          sending={form.sending}
          onSend={() => reset.sendCode()}
        />
        <PasswordField
          name="password"
          hint={localized(texts.password)}
          value={password}
          onChange={(typed) => reset.edit({ password: typed })}
          maxLength={20}
          autoComplete="new-password"
          reveal="always"
        />
        <PasswordField
          name="confirmation"
          hint={localized(texts.confirmation)}
          value={confirmation}
          onChange={(typed) => reset.edit({ confirmation: typed })}
          maxLength={20}
          autoComplete="new-password"
          reveal="always"
          enterKeyHint="done"
        />
        <MobileAuthButton
          label={localized(texts.submit)}
          active={phone !== '' && code !== '' && password !== '' && password === confirmation}
          loading={form.busy}
        />
      </AuthForm>
    </MobileAuthSurface>
  )
}

const texts = {
  title: { zhCN: '找回密码', zhTW: '找回密碼', en: 'Recover password' },
  phone: {
    zhCN: '请输入已绑定的手机号',
    zhTW: '請輸入已綁定的手機號',
    en: 'Enter your linked phone number',
  },
  code: { zhCN: '短信验证码', zhTW: '簡訊驗證碼', en: 'SMS code' },
  password: {
    zhCN: '新密码（6–20位）',
    zhTW: '新密碼（6–20位）',
    en: 'New password (6–20 characters)',
  },
  confirmation: { zhCN: '确认新密码', zhTW: '確認新密碼', en: 'Confirm new password' },
  submit: { zhCN: '重置密码', zhTW: '重設密碼', en: 'Reset password' },
} satisfies Record<string, Texts>
