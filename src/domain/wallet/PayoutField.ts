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
  readonly maxLength: number | undefined
  readonly pattern: RegExp | undefined
}

/** Fails when the text is no list of fields: nobody would know where the money goes. */
export function parsePayoutFields(text: string): readonly PayoutField[] {
  const fields = parseJson(text)
  if (!Array.isArray(fields)) throw new Error('No list of fields')
  return fields.map((field) => payoutFieldFromJson(Fields.of(field)))
}

function payoutFieldFromJson(json: Fields): PayoutField {
  const type = json.text('type')
  return {
    key: json.text('key', ''),
    label: json.text('label', ''),
    hint: json.text('hint', '').trim(),
    type: types.find((known) => known === type) ?? 'text',
    required: json.boolean('required', true),
    options: (json.list('options') ?? []).map(String),
    maxLength: json.integer('maxLength'),
    pattern: patternOf(json.text('regex', '')),
  }
}

/** A repeated group with a repetition inside can keep the engine busy for ever. */
const MAY_NEVER_END = /\([^)]*[+*{][^)]*\)\s*[+*{]/
const LONGEST_PATTERN = 200

function patternOf(text: string): RegExp | undefined {
  if (!text || text.length > LONGEST_PATTERN || MAY_NEVER_END.test(text)) return undefined
  try {
    return new RegExp(text)
  } catch {
    return undefined
  }
}

/** What of a typed text a field of this type takes. */
export function cleanPayoutValue({ type, maxLength }: PayoutField, text: string): string {
  const kept: Partial<Record<PayoutFieldType, RegExp>> = {
    phone: /\D/g,
    number: /\D/g,
    bankCard: /\D/g,
    idCard: /[^0-9Xx]/g,
  }
  const clean = kept[type] ? text.replace(kept[type], '') : text
  return clean.slice(0, Math.min(maxLength ?? Infinity, type === 'phone' ? 11 : Infinity))
}
