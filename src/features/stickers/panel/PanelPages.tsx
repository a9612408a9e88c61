import type { ReactNode } from 'react'
import { TabPages } from '@/shared/widgets/TabPages'
import styles from './PanelPages.module.css'
import type { TabChoice } from './TabStrip'
import { type PanelTab, tabName } from './usePanelTabs'

interface Props extends TabChoice {
  /** Draws the page of a tab. */
  children: (tab: PanelTab) => ReactNode
}

/** What stands below the tabs of a panel. */
export function PanelPages(props: Props) {
  return <TabPages {...props} className={styles.pages} nameOf={tabName} />
}
