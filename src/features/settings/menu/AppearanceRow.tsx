import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { themeModeProvider, themeModes } from '@/core/theme/themeModeProvider'
import { choosePreference } from '@/shared/widgets/rows/choosePreference'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'

const modes = { system: 'system_mode', light: 'light_mode', dark: 'dark_mode' } as const

export function AppearanceRow() {
  useLanguage()
  const mode = useWatch(themeModeProvider)
  const notifier = useNotifier(themeModeProvider)
  const choose = async () => {
    const chosen = await choosePreference({
      title: text('appearance'),
      current: mode,
      options: themeModes.map((option) => [option, text(modes[option])]),
    })
    if (chosen) await notifier.choose(chosen)
  }
  return (
    <PreferenceRow
      title={text('appearance')}
      value={text(modes[mode])}
      onTap={() => void choose()}
    />
  )
}
