import type { ReactNode } from 'react'
import { useContainer } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { failureText } from '@/domain/wallet/failureText'
import type { Cents } from '@/domain/wallet/money'
import type { OnlinePayment, OnlinePayOptions, PayChannel } from '@/domain/wallet/OnlinePayment'
import type { Done } from '@/domain/wallet/WalletNotifier'
import { walletServiceProvider } from '@/domain/wallet/walletProvider'
import { openAbove } from '@/shared/router/openAbove'
import { useFrontWait, useOpenCheck } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { Button } from '@/shared/widgets/Button'
import { confirm } from '@/shared/widgets/DialogContent'
import WalletIcon from '~icons/ic/outline-account-balance-wallet'
import ChatIcon from '~icons/ic/outline-chat-bubble-outline'
import { Card } from '../amount/Card'
import { showWalletNote } from '../home/showWalletNote'
import type { useMoneyRequest } from '../useMoneyRequest'
import { launchOnlinePayPayload } from './launchOnlinePayPayload'
import styles from './launchOnlinePayPayload.module.css'
import { rechargeTexts } from './rechargeTexts'

interface Props {
  options: OnlinePayOptions
  amount: Cents
  /** Of the page: it brings in one sum at a time. */
  request: ReturnType<typeof useMoneyRequest>
}

/** Top-ups by the cashiers of others. */
export function OnlinePayCard({ options, amount, request }: Props) {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const untilInFront = useFrontWait()
  const hasPhone = usePhoneCheck(options)

  const pay = async (channel: PayChannel) => {
    if (!(await hasPhone())) return
    const order = async (): Promise<Done<OnlinePayment>> => {
      const reply = await container.read(walletServiceProvider).createOnlinePay(channel, amount)
      if (reply.code === 0 && reply.data) return { isDone: true, data: reply.data }
      return { isDone: false, text: failureText(reply, rechargeTexts.notStarted) }
    }
    await request.run({
      sum: amount,
      send: order,
      goOn: async (payment) => {
        await untilInFront()
        if (isOpen()) await launchOnlinePayPayload(container, payment, isOpen)
      },
    })
  }
  return (
    <Card title={localized(rechargeTexts.online)}>
      <small>{localized(rechargeTexts.onlineNote)}</small>
      <div className={styles.channels}>
        {options.channels.map((channel) => (
          <Button
            key={channel}
            look="outlined"
            icon={icons[channel]}
            disabled={request.isBusy || amount <= 0}
            onClick={() => void pay(channel)}
          >
            {localized(rechargeTexts[channel])}
          </Button>
        ))}
      </div>
    </Card>
  )
}

/** Some servers take no payment of people whose phone number they don't know. */
function usePhoneCheck({ requiresPhone }: OnlinePayOptions): () => Promise<boolean> {
  const container = useContainer()
  return async () => {
    const settings = container.read(systemSettingsProvider).value
    const phone = container.read(authServiceProvider).user?.phone?.trim()
    if (phone || !(requiresPhone || settings?.requirePhoneBind)) return true
    if (!settings?.smsBindReady) await showWalletNote(texts.phone, localized(texts.noSms))
    else if (await confirm(phoneQuestion())) void openAbove(locationFor('bindPhone'))
    return false
  }
}

/** By its location nobody would come back from there to the payment. */
const phoneQuestion = () => ({
  title: localized(texts.phone),
  message: localized(texts.needsPhone),
  agree: localized(texts.bind),
})

const icons: Record<PayChannel, ReactNode> = { wechat: <ChatIcon />, alipay: <WalletIcon /> }

const texts = {
  phone: { zhCN: '需要绑定手机', zhTW: '需要綁定手機', en: 'Phone Binding Required' },
  needsPhone: {
    zhCN: '根据系统设置，使用在线支付前需先绑定手机号。',
    zhTW: '根據系統設定，使用線上支付前需先綁定手機號。',
    en: 'Based on system settings, you must bind a phone number before using online payment.',
  },
  noSms: {
    zhCN: '系统要求绑定手机号后才能在线支付，但短信服务未就绪，请联系管理员开启短信网关。',
    zhTW: '系統要求綁定手機號後才能線上支付，但簡訊服務尚未就緒，請聯絡管理員開啟簡訊網關。',
    en: 'Online payment requires a bound phone number, but SMS service is not ready. Contact the administrator.',
  },
  bind: { zhCN: '去绑定', zhTW: '去綁定', en: 'Bind Now' },
} satisfies Record<string, Texts>
