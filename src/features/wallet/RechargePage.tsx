import { useEffect, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { rechargeMethodName } from '@/domain/wallet/methodName'
import { moneyText, parseAmount } from '@/domain/wallet/money'
import { isDoubtful } from '@/domain/wallet/runGuardedDebit'
import type { Done } from '@/domain/wallet/WalletNotifier'
import {
  rechargeOrdersProvider,
  walletProvider,
  walletServiceProvider,
} from '@/domain/wallet/walletProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import BankIcon from '~icons/ic/outline-account-balance'
import CardIcon from '~icons/ic/outline-payment'
import QrIcon from '~icons/ic/round-qr-code'
import { AmountField } from './amount/AmountField'
import { Card } from './amount/Card'
import { MethodRow } from './amount/MethodRow'
import styles from './amount/MoneyPage.module.css'
import { showSubmitted } from './amount/showSubmitted'
import { OnlinePayCard } from './recharge/OnlinePayCard'
import { PaymentInfo } from './recharge/PaymentInfo'
import { ProofCard } from './recharge/ProofCard'
import { rechargeOfferProvider } from './recharge/rechargeOfferProvider'
import { rechargeTexts as texts } from './recharge/rechargeTexts'
import { useProof } from './recharge/useProof'
import { useMoneyRequest } from './useMoneyRequest'

const presets = ['10', '50', '100', '200', '500', '1000']

/** Brings money in: paid outside and confirmed by somebody, or through a cashier online. */
export function RechargePage() {
  useLanguage()
  const container = useContainer()
  const close = useClose()
  const { status, value: offer } = useWatch(rechargeOfferProvider)
  const balance = useWatch(walletProvider, ({ wallet }) => wallet?.balance ?? 0)
  const wallet = useNotifier(walletProvider)
  useEffect(() => void wallet.loadWallet(), [wallet])
  const [preset, setPreset] = useState<string>()
  const [typed, setTyped] = useState('')
  const [picked, setPicked] = useState<number>()
  const [note, setNote] = useState('')
  const request = useMoneyRequest()
  const proof = useProof()
  if (!offer) {
    return (
      <Page title={localized(texts.title)}>
        {status === 'failed' ? (
          <ErrorState
            message={text('network_error')}
            onRetry={() => container.invalidate(rechargeOfferProvider)}
          />
        ) : (
          <LoadingState />
        )}
      </Page>
    )
  }

  const { methods, online, notice } = offer
  const method = methods.find(({ id }) => id === picked) ?? methods[0]
  const amount = parseAmount(preset ?? typed) ?? 0
  const order = async (methodId: number): Promise<Done> => {
    const details = { methodId, amount, proofImage: proof.url, remark: note.trim() }
    const reply = await container.read(walletServiceProvider).createRechargeOrder(details)
    // Also after a failure: the order may be there all the same.
    void container.notifier(rechargeOrdersProvider).load()
    if (reply.code === 0) return { isDone: true, data: undefined }
    // The server takes the same order twice: whoever tries again at once may have two.
    if (isDoubtful(reply)) return { isDone: false, text: localized(texts.unclear) }
    return { isDone: false, text: localizeServerMessage(reply.message, texts.failed) }
  }
  const submit = () => {
    if (!method) return AppSnackBar.warning(localized(texts.noMethods))
    void request.run({
      sum: amount,
      send: () => order(method.id),
      done: texts.submitted,
      goOn: async () => {
        await showSubmitted(texts.submitted, texts.waiting)
        close()
      },
    })
  }
  const choose = () =>
    void showActionSheet({
      title: localized(texts.chooseMethod),
      actions: methods.map((one) => ({
        label: rechargeMethodName(one),
        icon: iconOf(one.type),
        isCurrent: one === method,
        onTap: () => setPicked(one.id),
      })),
    })
  return (
    <Page title={localized(texts.title)}>
      <div className={styles.page}>
        {notice && <p className={styles.notice}>{notice}</p>}
        {method && (
          <Card title={localized(texts.chooseMethod)}>
            <MethodRow
              icon={iconOf(method.type)}
              name={rechargeMethodName(method)}
              note={method.remark}
              onTap={choose}
            />
          </Card>
        )}
        {method && <PaymentInfo method={method} />}
        <Card title={localized(texts.amount)}>
          <div className={styles.presets}>
            {presets.map((value) => (
              <button
                key={value}
                type="button"
                aria-pressed={value === preset}
                onClick={() => {
                  setPreset(value)
                  setTyped('')
                }}
              >
                ¥{value}
              </button>
            ))}
          </div>
          <AmountField
            label={localized(texts.amount)}
            hint={localized(texts.otherAmount)}
            value={typed}
            onChange={(value) => {
              setTyped(value)
              if (value) setPreset(undefined)
            }}
          />
        </Card>
        {online.channels.length > 0 && (
          <OnlinePayCard options={online} amount={amount} request={request} />
        )}
        {method && <ProofCard proof={proof} note={note} onNote={setNote} />}
        <p className={styles.note}>
          {localized(texts.balance)} {moneyText(balance)}
        </p>
        <Button
          wide
          busy={request.isBusy}
          disabled={amount <= 0 || proof.isUploading}
          onClick={submit}
        >
          {localized(texts.title)} {amount > 0 && moneyText(amount)}
        </Button>
      </div>
    </Page>
  )
}

const icons = new Map([
  ['qrcode', <QrIcon key="qr" />],
  ['bank', <BankIcon key="bank" />],
])
const iconOf = (type: string) => icons.get(type) ?? <CardIcon />
