import { useEffect } from 'react'
import { useWatch } from '../../../core/container/react'
import { useRouter } from '../../../core/router/appRouterProvider'
import { authServiceProvider } from '../../../core/services/api/authServiceProvider'
import { Spinner } from '../../../shared/widgets/Spinner'

/** Stands until the session is known. */
export function SplashPage() {
  const router = useRouter()
  const settled = useWatch(
    authServiceProvider,
    ({ status }) => status === 'authenticated' || status === 'unauthenticated',
  )
  useEffect(() => {
    if (settled) router.leaveSplash()
  }, [settled, router])
  return <Spinner />
}
