import { lazyView } from '@/shared/router/lazyView'
import { useNavigator } from '@/shared/router/page'
import type { EditTarget } from './edit/chatEditorProvider'

const GroupEditPage = lazyView(async () => (await import('./edit/GroupEditPage')).GroupEditPage)

/** Opens the page that changes the group, or only the one thing that is named. */
export function useEditGroup(chatId: string): (target?: EditTarget) => void {
  const navigator = useNavigator()
  return (target) =>
    void navigator.push(<GroupEditPage chatId={chatId} target={target} isFromProfile />)
}
