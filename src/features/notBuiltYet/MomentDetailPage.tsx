import type { Moment } from '../moments/models/Moment'
import { NotBuiltYetPage } from './NotBuiltYetPage'

/** One moment with its comments. */
export function MomentDetailPage(_props: { moment: Moment }) {
  return <NotBuiltYetPage name="circle" />
}
