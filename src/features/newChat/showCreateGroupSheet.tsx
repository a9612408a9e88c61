import { lazyView } from '@/shared/router/lazyView'
import type { StackNavigator } from '@/shared/router/StackNavigator'

const CreateGroupSheet = lazyView(async () => (await import('./CreateGroupSheet')).CreateGroupSheet)

/** For the moment before somebody chooses it: what sorts the contacts is large. */
export function preloadCreateGroupSheet(): void {
  CreateGroupSheet.preload()
}

/** Opens the page on which a group is made; `initialMemberUuid` is a person who is in it from the start. */
export function showCreateGroupSheet(navigator: StackNavigator, initialMemberUuid?: string): void {
  void navigator.push(<CreateGroupSheet initialMemberUuid={initialMemberUuid} />, {
    name: 'createGroup',
  })
}
