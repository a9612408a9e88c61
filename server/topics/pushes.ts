import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'

/** What the server has to know for its pushes; it sends none. */
export const pushRoutes: Routes = {
  'DELETE /user/push-token': () => null,
  'GET /user/push-settings': ({ user }) => ({ show_preview: user.showsPushPreview }),
  'PUT /user/push-settings': setPreview,
}

function setPreview({ user, body }: SignedInCall) {
  user.showsPushPreview = body.flag('show_preview')
  return null
}
