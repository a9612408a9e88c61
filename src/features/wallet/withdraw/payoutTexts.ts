import { currentLanguage, localized } from '@/core/i18n/localized'
import type { PayoutField } from '@/domain/wallet/PayoutField'
import { fitsPattern } from './fitsPattern'

const known: readonly (readonly [keys: readonly string[], label: string])[] = [
  [['name', 'real_name', 'full_name', 'account_name', 'payee_name'], 'Account Name'],
  [['account', 'account_no', 'account_number'], 'Account Number'],
  [['bank_card', 'bank_card_no', 'bank_card_number', 'card_no', 'card_number'], 'Bank Card Number'],
  [['bank', 'bank_name'], 'Bank Name'],
  [['branch', 'branch_name'], 'Branch Name'],
  [['phone', 'mobile', 'phone_number', 'mobile_number'], 'Phone Number'],
  [['id_card', 'id_no', 'id_number'], 'ID Number'],
  [['wallet', 'wallet_address', 'address'], 'Wallet Address'],
  [['network', 'chain'], 'Network'],
  [['remark', 'note'], 'Note'],
  [['qrcode', 'qr_code'], 'QR Code'],
]

const HAN = /[\u4e00-\u9fff]/
const isEnglish = () => currentLanguage().field === 'en'

/** The server writes its labels in Chinese; the key tells the rest. */
export function payoutLabel({ key, label }: Pick<PayoutField, 'key' | 'label'>): string {
  if (!isEnglish()) return label
  const name = key.trim().toLowerCase()
  const found = known.find(([keys]) => keys.includes(name))?.[1]
  if (found) return found
  return label.trim() && !HAN.test(label) ? label.trim() : titleOf(name)
}

function titleOf(key: string): string {
  const words = key.split(/[_\-\s]+/).filter(Boolean)
  return words.map((word) => word[0]!.toUpperCase() + word.slice(1)).join(' ') || 'Field'
}

export function payoutHint(field: PayoutField): string {
  if (!isEnglish() || (field.hint && !HAN.test(field.hint))) return field.hint
  return `${field.type === 'select' ? 'Select' : 'Enter'} ${payoutLabel(field)}`
}

/** What is wrong with a value, for the one who typed it. */
export function payoutError(field: PayoutField, value: string): string | undefined {
  const label = payoutLabel(field)
  if (field.required && !value) {
    return localized(
      field.type === 'select'
        ? { zhCN: `请选择${label}`, zhTW: `請選擇${label}`, en: `Please select ${label}` }
        : { zhCN: `请输入${label}`, zhTW: `請輸入${label}`, en: `Please enter ${label}` },
    )
  }
  if (!value || !field.pattern || fitsPattern(value, field.pattern)) return undefined
  const [zhCN, zhTW] = [`${label}格式不正确`, `${label}格式不正確`]
  return localized({ zhCN, zhTW, en: `${label} format is invalid` })
}
