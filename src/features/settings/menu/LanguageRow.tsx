import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { type AppLanguage, appLanguages } from '@/core/i18n/AppLanguage'
import { languageProvider, useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { choosePreference } from '@/shared/widgets/rows/choosePreference'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'

export function LanguageRow() {
  const language = useLanguage()
  const notifier = useNotifier(languageProvider)
  const change = (option: AppLanguage) =>
    notifier.setLanguage(option).catch(() => AppSnackBar.error(text('network_error')))
  const choose = async () => {
    const chosen = await choosePreference({
      title: text('language'),
      current: language,
      options: appLanguages.map((option) => [option, option.displayName]),
    })
    if (chosen) await change(chosen)
  }
  return (
    <PreferenceRow
      title={text('language')}
      value={language.displayName}
      onTap={() => void choose()}
    />
  )
}
