import { useRouter } from '../../../core/router/appRouterProvider'
import { locationFor } from '../../../core/router/routeTable'

export type CallType = 'voice' | 'video'

/** Calls the other person of this private conversation. */
export function useStartCall(): (type: CallType) => void {
  const router = useRouter()
  return () => void router.push(locationFor('call'))
}
