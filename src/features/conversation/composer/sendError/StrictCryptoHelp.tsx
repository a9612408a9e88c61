import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'

/** What two people can do when one of their devices cannot encrypt yet. */
export function StrictCryptoHelp({ error }: { error: string }) {
  useLanguage()
  const close = useClose()
  const ok = (
    <Button look="text" onClick={() => close()}>
      {localized({ zhCN: '知道了', zhTW: '知道了', en: 'OK' })}
    </Button>
  )
  return (
    <DialogContent title={localized(title)} actions={ok}>
      {`${error}\n\n${localized(steps)}`}
    </DialogContent>
  )
}

const title = {
  zhCN: '严格加密发送失败',
  zhTW: '嚴格加密發送失敗',
  en: 'Strict encryption send failed',
}

const steps = {
  zhCN: `处理方法：
1. 先让双方都升级到最新版客户端
2. 双方都重新登录一次
3. 重新进入当前会话后再发送
4. 如果只是刚在后台切到严格模式，也请稍等几秒后重试`,
  zhTW: `處理方法：
1. 先讓雙方都升級到最新版客戶端
2. 雙方都重新登入一次
3. 重新進入目前會話後再發送
4. 如果只是剛在後台切到嚴格模式，也請稍等幾秒後重試`,
  en: `How to fix:
1. Make sure both users update to the latest app version
2. Ask both users to log in again once
3. Reopen this conversation and try sending again
4. If strict mode was just enabled in the admin panel, wait a few seconds and retry`,
}
