import type { CallInfo } from '@/domain/calls/CallInfo'
import { NotBuiltYetPage } from '@/features/notBuiltYet/NotBuiltYetPage'

export function IncomingCallPage(_props: { call: CallInfo }) {
  return <NotBuiltYetPage name="call" />
}
