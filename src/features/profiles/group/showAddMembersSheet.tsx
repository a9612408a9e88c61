import { lazyView } from '@/shared/router/lazyView'
import { showSheet } from '@/shared/widgets/showDialog'

const AddMembersSheet = lazyView(async () => (await import('./AddMembersSheet')).AddMembersSheet)

/** Lets the user bring contacts into a group. */
export function showAddMembersSheet(chatId: string): void {
  void showSheet(<AddMembersSheet chatId={chatId} />)
}
