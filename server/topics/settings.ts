/*
 * Answers with the settings of the call, without a sign-in.
 */
import { open, type Routes } from '../http/Router'

export const settingsRoutes: Routes = {
  'GET /app/settings': open(({ settings }) => settings),
}
