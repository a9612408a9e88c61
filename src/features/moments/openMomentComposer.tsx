import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

export type MomentComposeKind = 'photos' | 'video'

const MomentPublishPage = lazyView(
  async () => (await import('./publish/MomentPublishPage')).MomentPublishPage,
)

/** Rises above everything; settles when the user has left it. */
export function openMomentComposer(kind: MomentComposeKind): Promise<void> {
  return rootNavigator.push<void>(<MomentPublishPage kind={kind} />, { transition: 'modal' })
}
