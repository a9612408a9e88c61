import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { type AlertKind, alertSlots } from '@/domain/alerts/AlertKind'
import { notificationSoundServiceProvider } from '@/domain/alerts/NotificationSoundService'
import { toneNames } from '@/domain/alerts/NotificationSoundSettings'
import type { SoundOption } from '@/domain/alerts/SoundOption'
import { platformName } from '@/platform/shell'
import { useClose } from '@/shared/router/page'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSheet } from '@/shared/widgets/rows/PreferenceSheet'
import CheckIcon from '~icons/ic/round-check-circle'
import MusicIcon from '~icons/ic/round-library-music'
import { ToneOption } from './ToneOption'

/** Lets the user hear tones and pick one; closes with it. */
export function ToneSheet({ kind, title }: { kind: AlertKind; title: string }) {
  useLanguage()
  const close = useClose<SoundOption>()
  const current = useWatch(
    notificationSoundServiceProvider,
    (settings) => settings[toneNames[kind]],
  )
  const rows = (
    <>
      {platformName() === 'android' && (
        <PreferenceRow
          icon={<MusicIcon />}
          title={localized(systemTone)}
          trailing={current === 'device' && <CheckIcon />}
          onTap={() => close('device')}
        />
      )}
      {alertSlots[kind].options.map((option) => (
        <ToneOption
          key={option}
          kind={kind}
          option={option}
          isCurrent={option === current}
          onChoose={() => close(option)}
        />
      ))}
    </>
  )
  return <PreferenceSheet title={title} message={text('tap_to_preview')} rows={rows} />
}

const systemTone = {
  zhCN: '从系统铃声选择',
  zhTW: '從系統鈴聲選擇',
  en: 'Choose a system tone',
}
