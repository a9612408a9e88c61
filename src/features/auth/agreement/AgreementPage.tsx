import Markdown, { type Components } from 'react-markdown'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { LinkUtils } from '@/core/utils/LinkUtils'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import styles from './AgreementPage.module.css'
import { type AgreementType, agreementProvider } from './agreementProvider'

/** The user agreement or the privacy policy. */
export function AgreementPage({ type }: { type: AgreementType }) {
  useLanguage()
  const container = useContainer()
  const provider = agreementProvider(type)
  const { status, value, error } = useWatch(provider)
  return (
    <Page title={value?.title || localized(titles[type])}>
      {status === 'loading' && <LoadingState />}
      {status === 'failed' && (
        <ErrorState
          message={error instanceof Error ? error.message : ''}
          onRetry={() => container.invalidate(provider)}
        />
      )}
      {status === 'ready' && (
        <article className={styles.document}>
          <Markdown components={components}>{value.content}</Markdown>
        </article>
      )}
    </Page>
  )
}

const components: Components = {
  a: ({ href = '', children }) => {
    const [link] = LinkUtils.matches(href)
    if (link?.start !== 0) return <span>{children}</span>
    return (
      <button type="button" className={styles.link} onClick={() => void LinkUtils.openLink(href)}>
        {children}
      </button>
    )
  },
}

const titles: Record<AgreementType, Texts> = {
  userAgreement: { zhCN: '用户协议', zhTW: '使用者協議', en: 'User Agreement' },
  privacyPolicy: { zhCN: '隐私政策', zhTW: '隱私政策', en: 'Privacy Policy' },
}
