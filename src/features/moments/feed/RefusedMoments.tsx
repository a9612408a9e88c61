import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { momentWritingProvider } from '@/domain/moments/publishing/momentWritingProvider'
import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'
import ErrorIcon from '~icons/ic/outline-error-outline'
import ChevronIcon from '~icons/ic/round-chevron-right'
import { openMomentComposer } from '../openMomentComposer'
import styles from './RefusedMoments.module.css'

/** What could not be posted after its page was left, until its author opens it again. */
export function RefusedMoments() {
  useLanguage()
  return (
    <>
      <RefusedMoment kind="photos" />
      <RefusedMoment kind="video" />
    </>
  )
}

function RefusedMoment({ kind }: { kind: MomentComposeKind }) {
  const reason = useWatch(momentWritingProvider(kind), ({ refusal }) => refusal)
  if (reason === undefined) return null
  return (
    <button type="button" className={styles.line} onClick={() => void openMomentComposer(kind)}>
      <ErrorIcon className={styles.sign} />
      <span className={styles.words}>
        {localized(notPosted)}
        <span className={styles.reason}>{reason}</span>
      </span>
      <ChevronIcon className={styles.chevron} />
    </button>
  )
}

const notPosted = {
  zhCN: '动态未能发布',
  zhTW: '動態未能發佈',
  en: 'Your moment was not posted',
}
