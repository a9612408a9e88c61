import { useEffect, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import { useIsLeaving, useIsOnTop } from '@/shared/router/page'

/** Tells the server once, while the page is in front, that its newest bulletin has been seen. */
export function useReadingReport() {
  const { unread, items } = useWatch(bulletinProvider)
  const bulletins = useNotifier(bulletinProvider)
  const isOnTop = useIsOnTop()
  const isLeaving = useIsLeaving()
  const reported = useRef<number>(undefined)
  const isShown = useRef(true)
  const newest = unread > 0 ? items[0]?.id : undefined

  const tellFailure = () => {
    if (isShown.current) AppSnackBar.error(localized(failed))
  }

  useEffect(() => {
    isShown.current = !isLeaving
    return () => {
      isShown.current = false
    }
  }, [isLeaving])

  // After every drawing: a report that failed is tried again with the next one.
  useEffect(() => {
    if (newest === undefined || newest === reported.current || !isOnTop) return
    reported.current = newest
    void bulletins.read(newest).then((isTaken) => {
      if (isTaken) return
      reported.current = undefined
      tellFailure()
    })
  })

  const reportAgain = () => {
    reported.current = undefined
  }
  return { reportAgain, tellFailure }
}

const failed = { zhCN: '操作失败，请重试', zhTW: '操作失敗，請重試', en: 'Please try again.' }
