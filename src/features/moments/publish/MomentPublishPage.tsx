import { NotBuiltYetPage } from '@/features/notBuiltYet/NotBuiltYetPage'
import type { MomentComposeKind } from '../openMomentComposer'

/** Where a moment is written. */
export function MomentPublishPage(_props: { kind: MomentComposeKind }) {
  return <NotBuiltYetPage name="circle" />
}
