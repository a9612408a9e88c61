import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'

const BindPhonePage = lazyView(async () => (await import('./phone/BindPhonePage')).BindPhonePage)

/** Lets the signed-in user link a phone number, or another one in place of the present. */
export function openPhoneBinding(currentPhone: string | undefined): void {
  void rootNavigator.push(<BindPhonePage currentPhone={currentPhone} />)
}
