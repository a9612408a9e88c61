import { createContext, type ReactNode, useContext } from 'react'
import { preloadView } from './lazyView'
import type { RouteMatch, RouteName } from './routeTable'

/** The pages behind the locations; the application gives them, since this folder knows no feature. */
export interface LocationPages {
  readonly pages: Readonly<Record<RouteName, (match: RouteMatch) => ReactNode>>
  /** The page that holds the tabs. */
  readonly shell: ReactNode
  readonly unknown: ReactNode
  readonly loading: ReactNode
  readonly failed: (retry: () => void) => ReactNode
  /** In place of a dialog or sheet that cannot be shown. */
  readonly failedOverlay: ReactNode
}

const LocationPagesContext = createContext<LocationPages | undefined>(undefined)

export const LocationPagesScope = LocationPagesContext.Provider

/** Absent where pages are shown without locations. */
export function useLocationPages(): LocationPages | undefined {
  return useContext(LocationPagesContext)
}

export function usePages(): LocationPages {
  const pages = useLocationPages()
  if (!pages) throw new Error('No pages are given for the locations')
  return pages
}

/** The page of this location is then drawn at once. */
export async function preloadLocation(
  match: RouteMatch | undefined,
  from: LocationPages,
): Promise<void> {
  if (!match) return
  const page = from.pages[match.name](match)
  const isTab = match.entry.branch !== undefined
  await Promise.all([preloadView(page), isTab && preloadView(from.shell)])
}

export function LocationPage({ match }: { match: RouteMatch | undefined }) {
  const { pages, unknown } = usePages()
  return match ? pages[match.name](match) : unknown
}

export function ShellPage() {
  return usePages().shell
}
