import { memo, useSyncExternalStore } from 'react'
import styles from './NavigatorView.module.css'
import { PageBoundary } from './PageBoundary'
import { PageScope } from './page'
import type { DrawnPage, StackNavigator } from './StackNavigator'
import { useKeptFocus } from './useKeptFocus'

export function NavigatorView({ navigator }: { navigator: StackNavigator }) {
  const pages = useSyncExternalStore(navigator.subscribe, navigator.pages)
  return (
    <div className={styles.stack}>
      {pages.map((page, index) => (
        <PageLayer key={page.route.id} drawn={page} above={movementOf(pages[index + 1])} />
      ))}
    </div>
  )
}

const movementOf = (page: DrawnPage | undefined) =>
  page && page.phase !== 'shown' ? `${page.transition} ${page.phase}` : undefined

interface Props {
  drawn: DrawnPage
  /** How the next page comes or goes now. */
  above: string | undefined
}

const PageLayer = memo(function PageLayer({ drawn, above }: Props) {
  const { route, page, phase, transition, covered, top } = drawn
  const layer = useKeptFocus(top)
  const classes = [
    styles.page,
    styles[transition],
    phase !== 'shown' && styles[phase],
    route.seeThrough && styles.seeThrough,
    covered && styles.covered,
  ]
  return (
    <div
      ref={layer}
      className={classes.filter(Boolean).join(' ')}
      inert={!top}
      data-page={route.name}
      data-above={above}
    >
      <PageScope route={route} leaving={phase === 'leaving' || phase === 'replaced'}>
        <PageBoundary seeThrough={route.seeThrough}>{page}</PageBoundary>
      </PageScope>
    </div>
  )
})
