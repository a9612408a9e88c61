import { Component, createContext, type ReactNode, Suspense, useContext } from 'react'
import type { RouteMatch, RouteName } from './routeTable'

/** The pages behind the locations; the application gives them, since this folder knows no feature. */
export interface LocationPages {
  readonly pages: Readonly<Record<RouteName, (match: RouteMatch) => ReactNode>>
  /** The page that holds the tabs. */
  readonly shell: ReactNode
  readonly unknown: ReactNode
  readonly loading: ReactNode
  readonly failed: (retry: () => void) => ReactNode
}

const LocationPagesContext = createContext<LocationPages | undefined>(undefined)

export const LocationPagesScope = LocationPagesContext.Provider

function usePages(): LocationPages {
  const pages = useContext(LocationPagesContext)
  if (!pages) throw new Error('No pages are given for the locations')
  return pages
}

export function LocationPage({ match }: { match: RouteMatch | undefined }) {
  const { pages, unknown } = usePages()
  return <Loaded>{match ? pages[match.name](match) : unknown}</Loaded>
}

export function ShellPage() {
  return <Loaded>{usePages().shell}</Loaded>
}

function Loaded({ children }: { children: ReactNode }) {
  const { loading, failed } = usePages()
  return (
    <FailureBoundary failed={failed}>
      <Suspense fallback={loading}>{children}</Suspense>
    </FailureBoundary>
  )
}

interface BoundaryProps {
  failed: LocationPages['failed']
  children: ReactNode
}

/** A page that breaks, or whose code cannot be loaded, leaves the rest of the client alone. */
class FailureBoundary extends Component<BoundaryProps, { broken: boolean }> {
  override state = { broken: false }

  static getDerivedStateFromError() {
    return { broken: true }
  }

  private readonly retry = () => this.setState({ broken: false })

  override render() {
    return this.state.broken ? this.props.failed(this.retry) : this.props.children
  }
}
