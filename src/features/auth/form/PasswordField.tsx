import { useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { IconButton } from '@/shared/widgets/IconButton'
import LockIcon from '~icons/ic/outline-lock'
import ShownIcon from '~icons/ic/outline-visibility'
import HiddenIcon from '~icons/ic/outline-visibility-off'
import { type AuthFieldProps, MobileAuthField } from './MobileAuthField'

interface Props extends AuthFieldProps {
  /** When the text can be made visible: `filled` while there is one. */
  reveal?: 'always' | 'filled' | 'never'
}

export function PasswordField({ reveal = 'filled', ...field }: Props) {
  useLanguage()
  const [hidden, setHidden] = useState(true)
  const canReveal = reveal === 'always' || (reveal === 'filled' && field.value !== '')
  return (
    <MobileAuthField
      icon={<LockIcon />}
      {...field}
      type={hidden ? 'password' : 'text'}
      trailing={
        canReveal && (
          <IconButton
            icon={hidden ? <HiddenIcon /> : <ShownIcon />}
            label={localized(showOrHide)}
            aria-pressed={!hidden}
            onMouseDown={keepKeyboard}
            onClick={() => setHidden(!hidden)}
          />
        )
      }
    />
  )
}

const showOrHide = {
  zhCN: '显示或隐藏密码',
  zhTW: '顯示或隱藏密碼',
  en: 'Show or hide password',
}
