import { useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { moneyText, parseAmount } from '@/domain/wallet/money'
import { requestIds } from '@/domain/wallet/requestIds'
import type { TransferInfo } from '@/domain/wallet/TransferInfo'
import { useClose } from '@/shared/router/page'
import { TextInput } from '@/shared/widgets/TextInput'
import NoteIcon from '~icons/ic/outline-edit-note'
import SendIcon from '~icons/ic/round-send'
import { PaymentPage } from './payments/PaymentPage'
import { PaymentRow } from './payments/PaymentRow'
import { usePayment } from './usePayment'

interface Props {
  chatId: string
  receiverId: string
  receiverName: string
  receiverAvatar?: string | undefined
}

const LONGEST_NOTE = 50

/** Closes with the transfer that was made. */
export function TransferPage({ chatId, receiverId, receiverName, receiverAvatar }: Props) {
  useLanguage()
  const [amount, setAmount] = useState('')
  const [remark, setRemark] = useState('')
  const [idFor] = useState(requestIds)
  const { isPaying, pay } = usePayment()
  const close = useClose<TransferInfo>()
  const sum = parseAmount(amount) ?? 0
  const transfer = localized(texts.title)

  const send = () => {
    const order = { chatId, receiverId, payee: receiverName, remark, amount: sum }
    return pay({
      sum,
      title: localized(texts.confirm),
      subtitle: `${localized(texts.to)} ${receiverName}`,
      send: (wallet, pin) => wallet.transfer({ ...order, pin, requestId: idFor(sum) }),
      goOn: close,
    })
  }

  return (
    <PaymentPage
      look="transfer"
      title={transfer}
      receiver={{
        id: receiverId,
        label: localized(texts.to),
        name: receiverName,
        avatar: receiverAvatar,
      }}
      amountLabel={localized(texts.amount)}
      amount={amount}
      onAmount={setAmount}
      payLabel={sum > 0 ? `${transfer} ${moneyText(sum)}` : transfer}
      payIcon={<SendIcon />}
      isPaying={isPaying}
      onPay={() => void send()}
    >
      <PaymentRow label={<NoteIcon />}>
        <TextInput
          aria-label={localized(texts.note)}
          placeholder={localized(texts.note)}
          maxLength={LONGEST_NOTE}
          value={remark}
          onChange={setRemark}
        />
      </PaymentRow>
    </PaymentPage>
  )
}

const texts = {
  title: { zhCN: '转账', zhTW: '轉帳', en: 'Transfer' },
  to: { zhCN: '转账给', zhTW: '轉帳給', en: 'Transfer to' },
  amount: { zhCN: '转账金额', zhTW: '轉帳金額', en: 'Transfer Amount' },
  note: { zhCN: '添加转账说明', zhTW: '新增轉帳說明', en: 'Add transfer note' },
  confirm: { zhCN: '确认转账', zhTW: '確認轉帳', en: 'Confirm Transfer' },
} satisfies Record<string, Texts>
