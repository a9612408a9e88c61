import type { Container } from '@/core/container/Container'
import type { AssistantItem } from '@/domain/fileTransfer/AssistantItem'
import { canShare } from '@/platform/share'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import type { Transfers } from '../Transfers'
import { deleteItem } from './deleteItem'
import { forwardItem } from './forwardItem'
import { saveItem } from './saveItem'
import { shareItem } from './shareItem'

/** What can be done with an item; nothing while something else is being done. */
export async function showItemActions(
  container: Container,
  transfers: Transfers,
  item: AssistantItem,
): Promise<void> {
  if (transfers.state.isBusy) return
  const isFile = item.name !== ''
  const forward = { label: '转发给朋友', onTap: () => forwardItem(container, transfers, item) }
  const save = { label: '保存', onTap: () => saveItem(transfers, item) }
  const share = { label: '分享', onTap: () => shareItem(transfers, item) }
  const remove = { label: '删除', destructive: true, onTap: () => deleteItem(transfers, item) }
  await showActionSheet({
    actions: [forward, ...(isFile ? [save] : []), ...(isFile && canShare() ? [share] : []), remove],
    cancelLabel: '取消',
  })
}
