import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { composerName } from './publish/composerName'

const MomentPublishPage = lazyView(
  async () => (await import('./publish/MomentPublishPage')).MomentPublishPage,
)

/** Rises above everything; settles when the user has left it. What was begun before is there again. */
export function openMomentComposer(kind: MomentComposeKind): Promise<void> {
  return rootNavigator.push<void>(<MomentPublishPage kind={kind} />, {
    name: composerName(kind),
    transition: 'modal',
  })
}
