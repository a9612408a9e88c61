import { LocationPage } from './LocationPage'
import { matchLocation } from './routeTable'
import { rootNavigator } from './StackNavigator'

/**
 * Shows the page of a location above all others, and answers what it was closed with. Pushed by its location
 * alone, a page that belongs to a tab would open there, hidden by what lies above the tabs.
 */
export function openAbove<Result = void>(location: string): Promise<Result | undefined> {
  return rootNavigator.push<Result>(<LocationPage match={matchLocation(location)} />)
}
