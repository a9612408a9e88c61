import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useCreateOptions } from '@/features/newChat/useCreateOptions'
import { AppBar } from '@/shared/widgets/AppBar'
import { IconButton } from '@/shared/widgets/IconButton'
import AddIcon from '~icons/ic/round-add-circle-outline'
import { InboxTitle } from './InboxTitle'

export function InboxTopBar({ onToggleFolders }: { onToggleFolders: () => void }) {
  useLanguage()
  const showCreateOptions = useCreateOptions(onToggleFolders)
  const more = (
    <IconButton
      icon={<AddIcon width={25} height={25} />}
      label={text('more')}
      title={text('more')}
      onClick={({ currentTarget }) => void showCreateOptions(currentTarget)}
    />
  )
  return <AppBar leading="none" title={<InboxTitle />} actions={more} />
}
