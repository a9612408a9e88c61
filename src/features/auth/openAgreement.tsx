import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import type { AgreementType } from './agreement/agreementProvider'

const AgreementPage = lazyView(
  async () => (await import('./agreement/AgreementPage')).AgreementPage,
)

/** Shows what everybody agrees to who uses the client. */
export function openAgreement(type: AgreementType): void {
  void rootNavigator.push(<AgreementPage type={type} />)
}
