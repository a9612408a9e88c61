import { useEffect, useRef, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '../../../core/container/react'
import { useBackGuard } from '../../../core/router/page'
import { bulletinProvider } from '../../bulletins/providers/bulletinProvider'
import { BulletinBanner } from '../../bulletins/widgets/BulletinBanner'
import { chatEditModeProvider } from '../providers/chatEditModeProvider'
import { folderProvider } from '../providers/folderProvider'
import { showsUtilitiesProvider } from '../providers/showsUtilitiesProvider'
import { keepInboxCurrent } from '../services/keepInboxCurrent'
import { EditBar } from '../widgets/edit/EditBar'
import { EditTopBar } from '../widgets/edit/EditTopBar'
import { endEditing } from '../widgets/edit/editActions'
import { FolderTabs } from '../widgets/FolderTabs'
import { InboxTopBar } from '../widgets/InboxTopBar'
import { InboxList } from '../widgets/list/InboxList'
import { InboxStatus } from '../widgets/list/InboxStatus'
import { OfficialSupportRow } from '../widgets/list/OfficialSupportRow'
import { useHeight } from '../widgets/list/useHeight'
import { SearchBox } from '../widgets/SearchBox'
import { DesktopSessionsBanner } from '../widgets/utilities/DesktopSessionsBanner'
import styles from './ChatPage.module.css'

/** The inbox: every conversation, the pinned ones first. */
export function ChatPage() {
  const container = useContainer()
  const isEditing = useWatch(chatEditModeProvider)
  const [showsFolders, setShowsFolders] = useState(false)
  const folders = useNotifier(folderProvider)
  const scroller = useRef<HTMLDivElement>(null)
  const [top, topHeight] = useHeight()

  useEffect(() => keepInboxCurrent(container), [container])
  useBackGuard(() => {
    if (isEditing) endEditing(container)
    return isEditing
  })

  const toggleFolders = () => {
    setShowsFolders(!showsFolders)
    // Without its tabs nobody could see that a part is missing.
    if (showsFolders) folders.selectFolder(0)
  }
  return (
    <div className={isEditing ? `${styles.page} ${styles.editing}` : styles.page}>
      {isEditing ? <EditTopBar /> : <InboxTopBar onToggleFolders={toggleFolders} />}
      <div ref={scroller} className={styles.scroller}>
        <div ref={top}>
          <SearchBox />
          {!isEditing && <DesktopSessionsBanner />}
          {!isEditing && showsFolders && <FolderTabs />}
          <Banners />
        </div>
        <InboxList scroller={scroller} start={topHeight} />
        <InboxStatus />
      </div>
      {isEditing && <EditBar />}
    </div>
  )
}

function Banners() {
  const isShown = useWatch(showsUtilitiesProvider)
  const inbox = useWatch(bulletinProvider)
  if (!isShown) return null
  return (
    <>
      {inbox.bannerText && <BulletinBanner inbox={inbox} />}
      <OfficialSupportRow />
    </>
  )
}
