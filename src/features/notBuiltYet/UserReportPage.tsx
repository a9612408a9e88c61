import { NotBuiltYetPage } from './NotBuiltYetPage'

/** Lets the user report somebody. */
export function UserReportPage(_props: { userId: string; name: string }) {
  return <NotBuiltYetPage name="userReport" />
}
