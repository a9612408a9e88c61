import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chosenOf, nicknameColors } from '@/core/theme/nicknameColors'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { useClose, useOpenCheck } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceNote } from '@/shared/widgets/rows/PreferenceNote'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { ColorChoice } from './ColorChoice'
import { OwnHeader } from './OwnHeader'
import { profileBackgrounds } from './profileBackgrounds'

/** The colours in which others see the user. */
export function PersonalizationPage() {
  useLanguage()
  const stored = useWatch(authServiceProvider, ({ user }) => user?.nicknameColor)
  const [newBackground, setBackground] = useState<number>()
  const [newNameColor, setNameColor] = useState<number>()
  const background = newBackground ?? chosenOf(profileBackgrounds, 'bg:', stored) ?? 0
  const nameColor = newNameColor ?? chosenOf(nicknameColors, 'name:', stored) ?? 0
  const { save, isSaving } = useSave(`bg:${background},name:${nameColor}`)
  return (
    <PreferenceSurface
      title={text('personalization_settings')}
      footer={
        <Button wide busy={isSaving} onClick={() => void save()}>
          {text('save')}
        </Button>
      }
    >
      <OwnHeader
        background={profileBackgrounds[background] ?? []}
        nameColor={`name:${nameColor}`}
      />
      <PreferenceCaption text={text('profile_background')} />
      <PreferenceGroup>
        <ColorChoice
          label={text('profile_background')}
          colors={profileBackgrounds}
          chosen={background}
          onChoose={setBackground}
        />
      </PreferenceGroup>
      <PreferenceNote text={text('profile_background_hint')} />
      <PreferenceCaption text={text('nickname_color')} />
      <PreferenceGroup>
        <ColorChoice
          label={text('nickname_color')}
          colors={nicknameColors}
          chosen={nameColor}
          onChoose={setNameColor}
        />
      </PreferenceGroup>
      <PreferenceNote text={text('nickname_color_hint')} />
    </PreferenceSurface>
  )
}

function useSave(settings: string) {
  const auth = useNotifier(authServiceProvider)
  const [isSaving, setSaving] = useState(false)
  const isOpen = useOpenCheck()
  const close = useClose()
  const save = async () => {
    setSaving(true)
    const { code } = await auth.updateProfile({ nickname_color: settings })
    if (!isOpen()) return
    setSaving(false)
    if (code !== 0) return AppSnackBar.error(localized(notSaved))
    GlobalHaptics.medium()
    close()
  }
  return { save, isSaving }
}

const notSaved = {
  zhCN: '保存失败，请重试',
  zhTW: '儲存失敗，請重試',
  en: 'Save failed. Please try again.',
}
