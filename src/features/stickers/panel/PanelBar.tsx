import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { IconButton } from '@/shared/widgets/IconButton'
import BackspaceIcon from '~icons/ic/outline-backspace'
import StoreIcon from '~icons/ic/outline-storefront'
import styles from './PanelBar.module.css'
import { usePanelActions } from './PanelScope'
import { type TabChoice, TabStrip } from './TabStrip'

/** The way to the store, the tabs, and the key that deletes. */
export function PanelBar(tabs: TabChoice) {
  const { deleteBackward, openStore } = usePanelActions()
  return (
    <div className={styles.bar}>
      <IconButton
        className={styles.side}
        icon={<StoreIcon />}
        label={localized(storeName)}
        title={localized(storeName)}
        onClick={() => openStore('store')}
      />
      <TabStrip {...tabs} />
      <IconButton
        className={styles.side}
        icon={<BackspaceIcon />}
        label={text('delete')}
        title={text('delete')}
        onClick={deleteBackward}
      />
    </div>
  )
}

const storeName = { zhCN: '表情商店', zhTW: '表情商店', en: 'Emoji Store' }
