import type { CallInfo } from './calls'
import { NotBuiltYetPage } from './NotBuiltYetPage'

export function IncomingCallPage(_props: { call: CallInfo }) {
  return <NotBuiltYetPage name="call" />
}
