import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

const EditProfilePage = lazyView(
  async () => (await import('./editing/EditProfilePage')).EditProfilePage,
)

/** Lets the user change what others see of them; settles when they are done. */
export async function editProfile(): Promise<void> {
  await rootNavigator.push(<EditProfilePage />)
}
