import type { AssistantItem } from '@/domain/fileTransfer/AssistantItem'
import { confirm } from '@/shared/widgets/DialogContent'
import type { Transfers } from '../Transfers'

export async function deleteItem(transfers: Transfers, item: AssistantItem): Promise<void> {
  const agreed = await confirm({
    title: '确认删除',
    message: '删除后将无法恢复，确定要删除这条记录吗？',
    agree: '删除',
    cancel: '取消',
    destructive: true,
  })
  if (agreed) await transfers.delete(item)
}
