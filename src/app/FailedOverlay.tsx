import { useEffect } from 'react'
import { text } from '../core/i18n/text'
import { useClose } from '../core/router/page'
import { AppSnackBar } from '../shared/widgets/AppSnackBar'

/** A dialog or sheet that cannot be shown goes away again, and does not go without a word. */
export function FailedOverlay() {
  const close = useClose()
  useEffect(() => {
    AppSnackBar.error(text('network_error'))
    close()
  }, [close])
  return null
}
