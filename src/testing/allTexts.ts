import { appLanguages } from '@/core/i18n/AppLanguage'
import { loadTexts } from '@/core/i18n/textTables'

/** Tests choose any language with `setCurrentLanguage`, without waiting. */
await Promise.all(appLanguages.map(loadTexts))
