import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { rechargeMethodName } from '@/domain/wallet/methodName'
import { limitsShown } from '@/domain/wallet/money'
import type { RechargeMethod } from '@/domain/wallet/RechargeMethod'
import { copyText } from '@/platform/clipboard'
import { Button } from '@/shared/widgets/Button'
import { Spoken } from '@/shared/widgets/Spoken'
import { Card } from '../amount/Card'
import { accountRows } from './accountRows'
import styles from './PaymentInfo.module.css'
import { PictureButton } from './PictureButton'
import { rechargeTexts as texts } from './rechargeTexts'

/** Where to pay to, and how much the method takes. */
export function PaymentInfo({ method }: { method: RechargeMethod }) {
  const { type, qrcodeUrl, accountInfo } = method
  const name = rechargeMethodName(method)
  const copy = async (label: string, value: string) => {
    if (!(await copyText(value))) return
    GlobalHaptics.light()
    AppSnackBar.success(fill(localized(texts.copied), { label }))
  }
  return (
    <Card title={fill(localized(texts.paymentInfo), { name })}>
      {type === 'qrcode' && qrcodeUrl && (
        <PictureButton
          source={qrcodeUrl}
          name={name}
          hint={localized(texts.enlarge)}
          fit="contain"
          width={180}
          height={180}
        />
      )}
      {accountInfo &&
        accountRows(accountInfo).map(([label, value]) => (
          <p key={label} className={styles.row}>
            <span>{label}</span>
            <span className={styles.value}>{value}</span>
            <Button look="text" onClick={() => void copy(label, value)}>
              {localized(texts.copy)}
              <Spoken> {label}</Spoken>
            </Button>
          </p>
        ))}
      <small className={styles.limit}>{fill(localized(texts.limit), limitsShown(method))}</small>
    </Card>
  )
}
