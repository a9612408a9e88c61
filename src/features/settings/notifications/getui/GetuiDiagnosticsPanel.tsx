import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { onlineNow } from '@/domain/alerts/pushes/GetuiDiagnostics'
import { useIsOnTop } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { GetuiTestButtons } from './GetuiTestButtons'
import styles from './getui.module.css'
import { getuiDiagnosticsProvider } from './getuiDiagnosticsProvider'
import { getuiHistory, getuiLines } from './getuiLines'
import { getuiTestProvider } from './getuiTestProvider'
import { getuiText } from './getuiText'
import { LinkMergeRow } from './LinkMergeRow'

/** Helps to find out why pushes do not arrive. */
export function GetuiDiagnosticsPanel({ account }: { account: string }) {
  useLanguage()
  const phone = useNotifier(getuiDiagnosticsProvider(account))
  const { diagnostics, hasFailed, asked } = useWatch(getuiDiagnosticsProvider(account))
  const test = useWatch(getuiTestProvider(account), ({ last }) => last)
  const isOnTop = useIsOnTop()
  useEffect(() => (isOnTop ? phone.follow() : undefined), [phone, isOnTop])

  const isOnline = diagnostics && onlineNow(diagnostics)
  const status =
    isOnline === undefined ? texts.unconfirmed : isOnline ? texts.online : texts.offline
  const history = diagnostics && getuiHistory(diagnostics)
  return (
    <>
      {diagnostics?.mergeAvailable && <LinkMergeRow account={account} diagnostics={diagnostics} />}
      <section className={styles.panel}>
        <h3 className={styles.title}>
          {getuiText(texts.title)} · {getuiText(status)}
        </h3>
        <p className={styles.lines}>{getuiLines({ diagnostics, hasFailed, test }).join('\n')}</p>
        <div className={styles.buttons}>
          <Button look="text" disabled={!!asked} onClick={() => void phone.check()}>
            {getuiText(asked === 'check' ? texts.checking : texts.check)}
          </Button>
          <Button look="text" disabled={!!asked} onClick={() => void phone.reconnect()}>
            {getuiText(asked === 'reconnect' ? texts.connecting : texts.reconnect)}
          </Button>
          <GetuiTestButtons account={account} diagnostics={diagnostics} />
        </div>
        {history && (
          <details className={styles.history}>
            <summary>{getuiText(texts.history)}</summary>
            <p className={styles.events}>{history}</p>
          </details>
        )}
      </section>
    </>
  )
}

const texts = {
  title: { zh: '个推连接', en: 'Getui connection' },
  online: { zh: '在线', en: 'Online' },
  offline: { zh: '离线', en: 'Offline' },
  unconfirmed: { zh: '待确认', en: 'Unconfirmed' },
  check: { zh: '检查连接', en: 'Check' },
  checking: { zh: '检查中…', en: 'Checking…' },
  reconnect: { zh: '重新连接', en: 'Reconnect' },
  connecting: { zh: '重连中…', en: 'Connecting…' },
  history: { zh: '本机连接记录', en: 'Local connection history' },
}
