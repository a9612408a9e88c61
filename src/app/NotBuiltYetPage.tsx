import { useLanguage } from '../core/i18n/languageProvider'
import { localized } from '../core/i18n/localized'
import { Page } from '../shared/widgets/Page'
import styles from './NotBuiltYetPage.module.css'

/** Says plainly that a page is not there yet. Goes when the last location has its page. */
export function NotBuiltYetPage({ name }: { name: string }) {
  useLanguage()
  return (
    <Page title={name}>
      <p className={styles.note}>
        {localized({
          zhCN: '此页面尚未开放',
          zhTW: '此頁面尚未開放',
          en: 'This page is not there yet',
        })}
      </p>
    </Page>
  )
}
