import { useWatch } from '@/core/container/react'
import type { AssistantItem } from '@/domain/fileTransfer/AssistantItem'
import { IconButton } from '@/shared/widgets/IconButton'
import SaveIcon from '~icons/ic/round-download'
import { saveItem } from '../actions/saveItem'
import { useInbox, useTransfers } from '../InboxScope'
import { transfersProvider } from '../transfersProvider'

interface Props {
  item: AssistantItem
  label: string
  className?: string | undefined
}

export function SaveButton({ item, label, className }: Props) {
  const transfers = useTransfers()
  const isBusy = useWatch(transfersProvider(useInbox()), (state) => state.isBusy)
  return (
    <IconButton
      className={className}
      icon={<SaveIcon />}
      label={label}
      title={label}
      disabled={isBusy}
      onClick={() => void saveItem(transfers, item)}
    />
  )
}
