import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import CheckedIcon from '~icons/ic/round-check-circle'
import UncheckedIcon from '~icons/ic/round-radio-button-unchecked'
import { openAgreement } from '../openAgreement'
import styles from './MobileAuthAgreement.module.css'

interface Props {
  agreed: boolean
  onChange: (agreed: boolean) => void
}

/** The tick that everybody has to set, and the documents that it speaks of. */
export function MobileAuthAgreement({ agreed, onChange }: Props) {
  useLanguage()
  return (
    <div className={styles.line}>
      {/* biome-ignore lint/a11y/useSemanticElements: a real checkbox cannot be drawn as an icon with its text */}
      <button
        type="button"
        role="checkbox"
        aria-checked={agreed}
        className={styles.tick}
        onClick={() => onChange(!agreed)}
      >
        {agreed ? <CheckedIcon className={styles.checked} /> : <UncheckedIcon />}
        {text('agree_terms_prefix')}
      </button>
      <button type="button" className={styles.link} onClick={() => openAgreement('userAgreement')}>
        {localized({ zhCN: '《用户使用协议》', zhTW: '《使用者協議》', en: 'User Agreement ' })}
      </button>
      <button type="button" className={styles.link} onClick={() => openAgreement('privacyPolicy')}>
        {localized({ zhCN: '《隐私协议》', zhTW: '《隱私協議》', en: 'Privacy Policy' })}
      </button>
    </div>
  )
}
