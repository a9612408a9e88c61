import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { OnlinePayment } from '@/domain/wallet/OnlinePayment'
import { walletProvider } from '@/domain/wallet/walletProvider'
import { copyText } from '@/platform/clipboard'
import { openOutsideLater } from '@/platform/openOutside'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { confirm, DialogContent } from '@/shared/widgets/DialogContent'
import { QrCode } from '@/shared/widgets/QrCode'
import { showDialog } from '@/shared/widgets/showDialog'
import styles from './launchOnlinePayPayload.module.css'
import { rechargeTexts } from './rechargeTexts'

/** The server names the page to open: only pages of the web and the two payment apps are one. */
const cashiers = ['https:', 'http:', 'weixin:', 'alipay:', 'alipays:']

const isCashier = (link: string) => URL.canParse(link) && cashiers.includes(new URL(link).protocol)

/** Leads to the cashier and waits until the user says that they have paid. */
export async function launchOnlinePayPayload(
  container: Container,
  payment: OnlinePayment,
  isOpen: () => boolean,
): Promise<void> {
  const { page, code, orderNumber } = payment
  if (page) {
    const askForTap = () => confirm({ message: localized(texts.ready), agree: localized(texts.go) })
    const isOpened = isCashier(page) && (await openOutsideLater(page, askForTap).catch(() => false))
    if (!isOpened) return AppSnackBar.error(localized(rechargeTexts.notStarted))
  } else if (isOpen()) {
    await showDialog<void>(code ? <ScanDialog code={code} /> : <AppDialog payment={payment} />)
  }
  if (!orderNumber || !isOpen()) return
  const hasPaid = await confirm({
    title: localized(texts.result),
    message: localized(texts.resultBody),
    agree: localized(texts.paid),
    cancel: localized(texts.later),
  })
  if (hasPaid) await container.notifier(walletProvider).loadWallet()
}

async function copy(content: string, said: Texts): Promise<void> {
  if (await copyText(content)) AppSnackBar.success(localized(said))
}

/** For the camera of the device that pays. */
function ScanDialog({ code }: { code: string }) {
  const close = useClose()
  const actions = (
    <>
      <Button look="text" onClick={() => void copy(code, texts.codeCopied)}>
        {text('copy')}
      </Button>
      <Button look="text" onClick={() => close()}>
        {text('close')}
      </Button>
    </>
  )
  return (
    <DialogContent title={localized(texts.scan)} actions={actions}>
      <div className={styles.code}>
        <QrCode text={code} label={localized(texts.scan)} />
        <small>{code}</small>
      </div>
    </DialogContent>
  )
}

/** This client carries no library of the payment apps: what they need can only be copied. */
function AppDialog({ payment: { alipayOrder, wechatApp } }: { payment: OnlinePayment }) {
  const close = useClose()
  const take = (content: string, said: Texts) => {
    close()
    void copy(content, said)
  }
  const actions = (
    <>
      {wechatApp && (
        <Button look="text" onClick={() => take(wechatApp, texts.wechatCopied)}>
          {localized(texts.copyWechat)}
        </Button>
      )}
      {alipayOrder && (
        <Button look="text" onClick={() => take(alipayOrder, texts.alipayCopied)}>
          {localized(texts.copyAlipay)}
        </Button>
      )}
      <Button look="text" onClick={() => close()}>
        {localized(texts.understood)}
      </Button>
    </>
  )
  const message = alipayOrder ? texts.alipayBody : wechatApp ? texts.wechatBody : texts.unknown
  return (
    <DialogContent title={localized(texts.app)} actions={actions}>
      {localized(message)}
    </DialogContent>
  )
}

const texts = {
  ready: {
    zhCN: '支付页面已准备好。',
    zhTW: '支付頁面已準備好。',
    en: 'The payment page is ready.',
  },
  go: { zhCN: '前往支付', zhTW: '前往支付', en: 'Go to Payment' },
  scan: { zhCN: '扫码支付', zhTW: '掃碼支付', en: 'Scan to Pay' },
  codeCopied: { zhCN: '已复制码内容', zhTW: '已複製付款碼內容', en: 'Code content copied' },
  app: { zhCN: '调起 App 支付', zhTW: '喚起 App 支付', en: 'Launch App Payment' },
  unknown: {
    zhCN: '无法识别支付参数，请检查后端配置。',
    zhTW: '無法識別支付參數，請檢查後端設定。',
    en: 'Unable to recognize payment parameters. Check the backend configuration.',
  },
  alipayBody: {
    zhCN: '支付宝订单串已生成。应用内调起支付宝需要接入其支付 SDK，并将 alipay_order_string 传入。',
    zhTW: '支付寶訂單串已產生。應用內喚起支付寶需要接入其支付 SDK，並將 alipay_order_string 傳入。',
    en: 'The Alipay order string is ready. Opening the Alipay app needs its payment SDK, which takes alipay_order_string.',
  },
  wechatBody: {
    zhCN: '微信支付参数（wechat_app）已生成。应用内调起微信需要接入其支付 SDK，并调用支付接口。',
    zhTW: '微信支付參數（wechat_app）已產生。應用內喚起微信需要接入其支付 SDK，並呼叫支付介面。',
    en: 'The WeChat payment parameters (wechat_app) are ready. Opening the WeChat app needs its payment SDK and its pay call.',
  },
  copyWechat: { zhCN: '复制微信 JSON', zhTW: '複製微信 JSON', en: 'Copy WeChat JSON' },
  wechatCopied: {
    zhCN: '已复制微信 App 支付参数 JSON',
    zhTW: '已複製微信 App 支付參數 JSON',
    en: 'WeChat App payment JSON copied',
  },
  copyAlipay: { zhCN: '复制支付宝串', zhTW: '複製支付寶字串', en: 'Copy Alipay String' },
  alipayCopied: {
    zhCN: '已复制支付宝 orderString',
    zhTW: '已複製支付寶 orderString',
    en: 'Alipay orderString copied',
  },
  understood: { zhCN: '知道了', zhTW: '知道了', en: 'OK' },
  result: { zhCN: '支付结果', zhTW: '支付結果', en: 'Payment Result' },
  resultBody: {
    zhCN: '支付完成后请点击「我已完成支付」刷新余额。若未及时到账请稍后在钱包流水查看。',
    zhTW: '支付完成後請點擊「我已完成支付」刷新餘額。若未及時到帳請稍後在錢包流水查看。',
    en: 'After payment, tap "I Have Completed Payment" to refresh your balance. If it does not arrive in time, check wallet transactions later.',
  },
  later: { zhCN: '稍后', zhTW: '稍後', en: 'Later' },
  paid: { zhCN: '我已完成支付', zhTW: '我已完成支付', en: 'I Have Completed Payment' },
} satisfies Record<string, Texts>
