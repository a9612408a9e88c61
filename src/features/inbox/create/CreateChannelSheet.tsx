import { useLanguage } from '../../../core/i18n/languageProvider'
import { text } from '../../../core/i18n/text'

export function CreateChannelSheet() {
  useLanguage()
  return <h2>{text('create_channel')}</h2>
}
