import { NotBuiltYetPage } from './NotBuiltYetPage'

/** The messages that the user has kept, from all conversations. */
export function FavoriteMessagesPage(_props: { account: string }) {
  return <NotBuiltYetPage name="favorites" />
}
