import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import styles from './HoldToTalkButton.module.css'

/** Records nothing yet, and says so. */
export function HoldToTalkButton() {
  useLanguage()
  return (
    <button
      type="button"
      className={styles.button}
      onPointerDown={() => AppSnackBar.info(localized(notYet))}
    >
      {localized(label)}
    </button>
  )
}

const label = { zhCN: '按住 说话', zhTW: '按住 說話', en: 'Hold to talk' }

const notYet = {
  zhCN: '语音消息尚未开放',
  zhTW: '語音訊息尚未開放',
  en: 'Voice messages are not there yet',
}
