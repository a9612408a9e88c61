import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { FileAssistantState } from '@/domain/fileTransfer/FileAssistantState'
import FolderIcon from '~icons/ic/round-folder'
import { InboxUtilityTile } from './InboxUtilityTile'

interface Props {
  state: FileAssistantState
  onTap: () => void
}

/** Leads to the files that the user moves between their own devices. */
export function FileAssistantTile({ state: { latest, unreadCount }, onTap }: Props) {
  useLanguage()
  return (
    <InboxUtilityTile
      row="fileAssistant"
      icon={<FolderIcon />}
      title={localized(title)}
      subtitle={latest?.preview || localized(purpose)}
      time={latest?.createdAt}
      unreadCount={unreadCount}
      onTap={onTap}
    />
  )
}

const title = { zhCN: '文件传输助手', zhTW: '檔案傳輸助手', en: 'File transfer' }
const purpose = {
  zhCN: '在手机和电脑之间传输文件',
  zhTW: '在手機和電腦之間傳輸檔案',
  en: 'Transfer files between devices',
}
