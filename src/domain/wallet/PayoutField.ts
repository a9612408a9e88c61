import { Fields, parseJson } from '@/core/utils/json'

const types = ['text', 'phone', 'number', 'bankCard', 'idCard', 'select'] as const
export type PayoutFieldType = (typeof types)[number]

/** One thing that the server has to know to pay somebody out. */
export interface PayoutField {
  readonly key: string
  readonly label: string
  readonly hint: string
  readonly type: PayoutFieldType
  readonly required: boolean
  readonly options: readonly string[]
  /** In characters; infinite when the server names none. */
  readonly maxLength: number
  /** What a value has to hold, as a regular expression; empty when anything goes. */
  readonly pattern: string
}

/** Fails when the text is no list of fields: nobody would know where the money goes. */
export function parsePayoutFields(text: string): readonly PayoutField[] {
  const fields = parseJson(text)
  if (!Array.isArray(fields)) throw new Error('No list of fields')
  return fields.map((field) => payoutFieldFromJson(Fields.of(field)))
}

function payoutFieldFromJson(json: Fields): PayoutField {
  const type = json.text('type')
  const maxLength = json.integer('maxLength', 0)
  return {
    key: json.text('key', ''),
    label: json.text('label', ''),
    hint: json.text('hint', '').trim(),
    type: types.find((known) => known === type) ?? 'text',
    required: json.boolean('required', true),
    options: (json.list('options') ?? []).map(String),
    maxLength: maxLength > 0 ? maxLength : Number.POSITIVE_INFINITY,
    pattern: json.text('regex', ''),
  }
}

const LONGEST_PHONE = 11

/** What of a typed text a field of this type takes. */
export function cleanPayoutValue({ type, maxLength }: PayoutField, text: string): string {
  const kept: Partial<Record<PayoutFieldType, RegExp>> = {
    phone: /\D/g,
    number: /\D/g,
    bankCard: /\D/g,
    idCard: /[^0-9Xx]/g,
  }
  const clean = kept[type] ? text.replace(kept[type], '') : text
  const longest = type === 'phone' ? Math.min(maxLength, LONGEST_PHONE) : maxLength
  return Array.from(clean).slice(0, longest).join('')
}
