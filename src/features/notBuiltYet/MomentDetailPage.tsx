import type { Moment } from '@/domain/moments/Moment'
import { NotBuiltYetPage } from './NotBuiltYetPage'

/** One moment with its comments. */
export function MomentDetailPage(_props: { moment: Moment }) {
  return <NotBuiltYetPage name="circle" />
}
