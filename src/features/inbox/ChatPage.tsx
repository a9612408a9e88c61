import { useEffect, useRef, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import { folderProvider } from '@/domain/chats/folders/folderProvider'
import { BulletinBanner } from '@/features/bulletins/BulletinBanner'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { useBackGuard } from '@/shared/router/page'
import { useHeight } from '@/shared/utils/useHeight'
import styles from './ChatPage.module.css'
import { EditBar } from './editing/EditBar'
import { EditTopBar } from './editing/EditTopBar'
import { endEditing } from './editing/editActions'
import { DesktopSessionsBanner } from './list/DesktopSessionsBanner'
import { FolderTabs } from './list/FolderTabs'
import { InboxList } from './list/InboxList'
import { InboxStatus } from './list/InboxStatus'
import { InboxTopBar } from './list/InboxTopBar'
import { keepInboxCurrent } from './list/keepInboxCurrent'
import { OfficialSupportRow } from './list/OfficialSupportRow'
import { SearchBox } from './list/SearchBox'
import { showsUtilitiesProvider } from './list/showsUtilitiesProvider'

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
