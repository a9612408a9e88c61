import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import type { ProfileTextField } from './ProfileTextEditor'

const ProfileTextEditor = lazyView(
  async () => (await import('./ProfileTextEditor')).ProfileTextEditor,
)

/** Lets the user write their nickname or signature anew, on a page of its own. */
export function editProfileText(field: ProfileTextField): void {
  void rootNavigator.push(<ProfileTextEditor field={field} />)
}
