import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { AlertKind } from '@/domain/alerts/AlertKind'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { type SoundOption, soundAddress, soundLabel } from '@/domain/alerts/SoundOption'
import { platformName } from '@/platform/shell'
import { IconButton } from '@/shared/widgets/IconButton'
import CheckIcon from '~icons/ic/round-check-circle'
import SaveIcon from '~icons/ic/round-download'
import PlayIcon from '~icons/ic/round-play-arrow'
import QuietIcon from '~icons/ic/round-volume-off'
import { exportTone } from './exportTone'
import styles from './notifications.module.css'

interface Props {
  kind: AlertKind
  option: SoundOption
  isCurrent: boolean
  onChoose: () => void
}

/** The picture plays the tone, the rest of the row chooses it. */
export function ToneOption({ kind, option, isCurrent, onChoose }: Props) {
  useLanguage()
  const alerts = useNotifier(notificationSoundServiceProvider)
  const label = soundLabel(option)
  const asset = soundAddress(option)
  const play = () => {
    GlobalHaptics.selection()
    void alerts.previewSound(option)
  }
  const choose = () => {
    GlobalHaptics.selection()
    onChoose()
  }
  return (
    <div className={styles.tone}>
      {asset ? (
        <button
          type="button"
          className={styles.play}
          aria-label={`${text('tap_to_preview')}: ${label}`}
          onClick={play}
        >
          <PlayIcon />
        </button>
      ) : (
        <span className={`${styles.play} ${styles.quiet}`}>
          <QuietIcon />
        </span>
      )}
      <button type="button" className={styles.choice} aria-current={isCurrent} onClick={choose}>
        {label}
        {isCurrent && <CheckIcon />}
      </button>
      {asset && platformName() === 'android' && (
        <IconButton
          className={styles.save}
          icon={<SaveIcon />}
          label={localized(save)}
          onClick={() => void exportTone(kind, { asset, label })}
        />
      )}
    </div>
  )
}

const save = {
  zhCN: '保存到系统通知音',
  zhTW: '儲存到系統通知音',
  en: 'Save to device notifications',
}
