import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { Bulletin } from '@/domain/bulletins/Bulletin'
import { bulletinDate } from '@/domain/bulletins/bulletinDate'
import { useWindowPreview } from '@/shared/router/useWindowPreview'
import { Page } from '@/shared/widgets/Page'
import { BulletinBody } from './BulletinBody'
import styles from './BulletinPage.module.css'

/** One bulletin, whole. */
export function BulletinPage({ bulletin }: { bulletin: Bulletin }) {
  useLanguage()
  useWindowPreview()
  const { title, summary, createdAt, content, images, link } = bulletin
  return (
    <Page title={localized(pageTitle)}>
      <article className={styles.article}>
        <h2 className={styles.title}>{title}</h2>
        {summary && <p className={styles.summary}>{summary}</p>}
        {createdAt && <p className={styles.date}>{bulletinDate(createdAt)}</p>}
        <BulletinBody content={content} images={images} link={link} />
      </article>
    </Page>
  )
}

const pageTitle = { zhCN: '公告详情', zhTW: '公告詳情', en: 'Announcement details' }
