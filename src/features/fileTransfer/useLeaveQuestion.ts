import { localized } from '@/core/i18n/localized'
import { useBackGuard, useClose, useLeave } from '@/shared/router/page'
import { confirm } from '@/shared/widgets/DialogContent'
import { useTransfers } from './InboxScope'

/** Whoever leaves while something is on its way is asked first. Answers how the page is left. */
export function useLeaveQuestion(): () => void {
  const transfers = useTransfers()
  const close = useClose()
  const ask = async () => {
    const isSure = await confirm({
      title: localized(texts.title),
      message: localized(texts.message),
      agree: localized(texts.leave),
      cancel: localized(texts.stay),
      destructive: true,
    })
    if (isSure) close()
  }
  useBackGuard(() => {
    if (transfers.state.isMoving) void ask()
    return transfers.state.isMoving
  })
  return useLeave()
}

const texts = {
  title: { zhCN: '离开并中止传输？', zhTW: '離開並中止傳輸？', en: 'Leave and stop the transfer?' },
  message: {
    zhCN: '还有内容在传输，离开此页面后会中断。',
    zhTW: '還有內容在傳輸，離開此頁面後會中斷。',
    en: 'Something is still on its way. It stops when you leave this page.',
  },
  leave: { zhCN: '离开', zhTW: '離開', en: 'Leave' },
  stay: { zhCN: '继续传输', zhTW: '繼續傳輸', en: 'Stay' },
}
