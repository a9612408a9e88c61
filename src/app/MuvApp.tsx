import { useEffect } from 'react'
import { useContainer } from '../core/container/react'
import { LocationPagesScope } from '../core/router/LocationPage'
import { NavigatorView } from '../core/router/NavigatorView'
import { rootNavigator } from '../core/router/StackNavigator'
import { followKeyboard } from '../platform/display'
import { SnackBarHost } from '../shared/widgets/SnackBarHost'
import { locationPages } from './locationPages'
import { startRouter } from './startRouter'

/** The root view: all pages, and what lies above them. */
export function MuvApp() {
  const container = useContainer()
  useEffect(() => startRouter(container), [container])
  useEffect(followKeyboard, [])
  return (
    <LocationPagesScope value={locationPages}>
      <NavigatorView navigator={rootNavigator} />
      <SnackBarHost />
    </LocationPagesScope>
  )
}
