export interface Situation {
  status: 'initial' | 'loading' | 'authenticated' | 'unauthenticated'
  /** The signed-in user's phone number, empty without one. */
  phone: string
  phoneRequired: boolean
  /** The server has refused a request for want of a phone number. */
  phoneDemanded?: boolean
  /** Absent until the server's settings are known. */
  features?: {
    register: boolean
    wallet: boolean
    discover: boolean
    momentsTab: boolean
    membership: boolean
  }
}

const signInPages = ['/login', '/register', '/forgot-password']

/** Where a path leads instead, or nothing when it may be shown. */
export function redirect(path: string, situation: Situation): string | undefined {
  if (path === '/') return undefined
  const { status, features } = situation
  const signedIn = status === 'authenticated'
  const signInPage = signInPages.includes(path)

  if (features) {
    if (!features.register && path === '/register') return signedIn ? '/home' : '/login'
    if (!features.wallet && path === '/wallet') return '/home'
    if (!features.discover && isAtOrBelow(path, '/discover')) return '/home'
    if (!features.momentsTab && path === '/circle') return '/home'
    if (!features.membership && path.startsWith('/membership')) return '/home'
  }

  if (status === 'initial') return '/'
  if (status === 'loading') return signInPage ? undefined : '/'
  if (!signedIn) return signInPage ? undefined : '/login'

  if (situation.phoneRequired && situation.phone.trim() === '') {
    return path === '/bind-phone' ? undefined : '/bind-phone'
  }
  // The settings may not ask for a number yet: the user stays until one is bound, or leaves.
  if (path === '/bind-phone' && situation.phoneDemanded) return undefined
  return path === '/bind-phone' || signInPage ? '/home' : undefined
}

function isAtOrBelow(path: string, parent: string): boolean {
  return path === parent || path.startsWith(`${parent}/`)
}
