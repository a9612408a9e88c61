import { rootNavigator } from '@/shared/router/StackNavigator'
import type { FreeCropping } from './FreeCropPage'

/** Lets the user cut out any part of a picture; answers nothing when the user goes back. Fails when it cannot be cut. */
export async function cropFreely(cropping: FreeCropping): Promise<Blob | undefined> {
  // Loaded before it opens, so that the black page never comes in white.
  const { FreeCropPage } = await import('./FreeCropPage')
  const page = <FreeCropPage {...cropping} />
  const answer = await rootNavigator.push<Blob | Error>(page, { transition: 'modal' })
  if (answer instanceof Error) throw answer
  return answer
}
