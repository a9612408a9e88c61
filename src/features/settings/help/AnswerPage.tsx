import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import styles from './FAQPage.module.css'
import type { FAQItem } from './faq'

/** One answer. The page closes with true when it has helped. */
export function AnswerPage({ item: { question, answer } }: { item: FAQItem }) {
  useLanguage()
  const close = useClose<boolean>()
  return (
    <PreferenceSurface title={text('faq_title')}>
      <article className={styles.article}>
        <h2 className={styles.question}>{question}</h2>
        <p className={styles.answer}>{answer}</p>
      </article>
      <PreferenceCaption text={text('was_this_helpful')} />
      <PreferenceGroup>
        <PreferenceRow title={text('helpful')} onTap={() => close(true)} />
        <PreferenceRow title={text('not_helpful')} onTap={() => close(false)} />
      </PreferenceGroup>
    </PreferenceSurface>
  )
}
