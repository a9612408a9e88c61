import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import type { TextKey } from '@/core/i18n/texts'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import type { ChatFolder } from '@/domain/chats/folders/ChatFolder'
import { folderProvider } from '@/domain/chats/folders/folderProvider'
import { fileAssistantProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './FolderTabs.module.css'
import { selectedFolderProvider } from './selectedFolderProvider'

/** Built-in folders speak the user's language. */
const builtInNames: Readonly<Record<string, TextKey | undefined>> = {
  all: 'all',
  contacts: 'tab_contacts',
  groups: 'groups',
  channels: 'channels',
}

/** The folders of the inbox, side by side. */
export function FolderTabs() {
  useLanguage()
  const { folders } = useWatch(folderProvider)
  const selected = useWatch(selectedFolderProvider)
  const holder = useNotifier(folderProvider)
  if (folders.length === 0) return null
  const choose = (index: number) => {
    GlobalHaptics.selection()
    holder.selectFolder(index)
  }
  return (
    <div className={styles.strip}>
      {folders.map((folder, index) => (
        <button
          key={folder.id}
          type="button"
          className={styles.tab}
          aria-current={folder === selected}
          onClick={() => choose(index)}
        >
          {nameOf(folder)}
          <UnreadCount folder={folder} />
        </button>
      ))}
    </div>
  )
}

function nameOf({ id, name }: ChatFolder): string {
  const key = builtInNames[id]
  return key ? text(key) : name
}

function UnreadCount({ folder }: { folder: ChatFolder }) {
  const holder = useNotifier(folderProvider)
  const inChats = useWatch(chatListProvider, (list) => holder.getUnreadCount(folder, list))
  const inAssistant = useWatch(fileAssistantProvider, ({ unreadCount }) => unreadCount)
  const count = inChats + (folder.id === 'all' ? inAssistant : 0)
  if (count === 0) return null
  return (
    <>
      <span className={styles.count} aria-hidden="true">
        {count > 99 ? '99+' : count}
      </span>
      <Spoken>{text('unread_count', { count })}</Spoken>
    </>
  )
}
