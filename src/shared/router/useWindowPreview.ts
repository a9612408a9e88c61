import { useEffect } from 'react'
import { useClose, useTopCheck } from './page'
import { WindowService } from './WindowService'

/** This page is a preview: who closes a desktop's window means the page, as long as it is on top. */
export function useWindowPreview(): void {
  const close = useClose()
  const isOnTop = useTopCheck()
  useEffect(() => {
    const host = {}
    WindowService.instance.registerPreviewClose(host, () => {
      if (!isOnTop()) return false
      close()
      return true
    })
    return () => WindowService.instance.unregisterPreviewClose(host)
  }, [close, isOnTop])
}
