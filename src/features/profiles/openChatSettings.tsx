import { LocationPage } from '@/shared/router/LocationPage'
import { locationFor, matchLocation } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'

/** The look of one conversation. By its location alone the page would open in its tab. */
export function openChatSettings(chatId: string): void {
  const match = matchLocation(locationFor('chatSettings', {}, { chat: chatId }))
  void rootNavigator.push(<LocationPage match={match} />)
}
