import { type ReactNode, useEffect } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { lightenStatusBar } from '@/platform/screen'
import { useIsOnTop } from '@/shared/router/page'
import styles from './CallFrame.module.css'

/** A page of a call: dark in every theme, up to all edges of the screen. */
export function CallFrame({ children }: { children?: ReactNode }) {
  useLanguage()
  const isOnTop = useIsOnTop()
  useEffect(() => (isOnTop ? lightenStatusBar() : undefined), [isOnTop])
  return <div className={styles.frame}>{children}</div>
}
