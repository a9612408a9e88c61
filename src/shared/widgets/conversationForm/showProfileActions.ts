import type { ReactNode } from 'react'
import { showSheet } from '../showDialog'

/** Shows a profile's own sheet of actions, which draws its surface; answers what it was closed with. */
export function showProfileActions<Result>(sheet: ReactNode): Promise<Result | undefined> {
  return showSheet<Result>(sheet, { bare: true })
}
