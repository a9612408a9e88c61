import type { Kind, Schema } from './schema'

type Value = string | number | boolean | Date | undefined
type Values = Record<string, Value>

interface Slot {
  readonly name: string
  readonly kind: Kind
  readonly position: number
  readonly nullable: boolean
}

const WIDTHS = { bool: 1, long: 8, dateTime: 8, string: 3 }
const TRUE = 2
/** Stands for a missing number or date. */
const NOTHING = -(2 ** 63)
/** Places and lengths of texts are written in three bytes. */
const ROW_LIMIT = 2 ** 24
const HIGH_HALF = 2 ** 32

const encoder = new TextEncoder()
const decoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true })

/**
 * Turns rows into bytes and back. The fixed part at the start has a slot for each property; that of
 * a text holds the place, behind the fixed part, where its length and its letters stand.
 */
export class RowCodec<Row extends object> {
  private readonly slots: readonly Slot[]
  private readonly fixedSize: number

  constructor(private readonly schema: Schema<Row>) {
    const fresh = schema.create() as Values
    let position = 2
    this.slots = Object.entries(schema.properties).map(([name, kind]) => {
      const slot = { name, kind, position, nullable: fresh[name] === undefined }
      position += typeof kind === 'string' ? WIDTHS[kind] : 1
      return slot
    })
    this.fixedSize = position
  }

  write(row: Row): Uint8Array<ArrayBuffer> {
    const values = row as Values
    const { bytes, view } = bufferOf(this.sizeEstimate(values))
    bytes.fill(0, 0, this.fixedSize)
    view.setUint16(0, this.fixedSize, true)
    let end = this.fixedSize
    for (const { name, kind, position } of this.slots) {
      const value = values[name]
      if (kind !== 'string') writeSlot(view, position, kind, value)
      else if (typeof value === 'string') {
        const { written } = encoder.encodeInto(value, bytes.subarray(end + 3))
        setPlace(view, position, end)
        setPlace(view, end, written)
        end += 3 + written
      }
    }
    if (end >= ROW_LIMIT) throw new RangeError('A row of the local database is too long')
    return bytes.slice(0, end)
  }

  /** Properties that the bytes don't have yet read as missing, or as the least value of their kind. */
  read(bytes: Uint8Array): Row {
    const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
    const fixedSize = view.getUint16(0, true)
    const row = this.schema.create()
    const values = row as Values
    for (const slot of this.slots) {
      values[slot.name] = readSlot(slot, view, bytes, slot.position < fixedSize)
    }
    return row
  }

  /** An upper bound: no letter takes more than three bytes for each unit of the text. */
  private sizeEstimate(values: Values): number {
    return this.slots.reduce((size, { name, kind }) => {
      const value = values[name]
      return kind === 'string' && typeof value === 'string' ? size + 3 + 3 * value.length : size
    }, this.fixedSize)
  }
}

function writeSlot(view: DataView, position: number, kind: Kind, value: Value): void {
  if (kind === 'bool') view.setUint8(position, value ? TRUE : 1)
  else if (kind === 'long') setLong(view, position, typeof value === 'number' ? value : NOTHING)
  else if (kind === 'dateTime')
    setLong(view, position, value instanceof Date ? value.getTime() * 1000 : NOTHING)
  else view.setUint8(position, Math.max(0, kind.indexOf(String(value))))
}

function readSlot(slot: Slot, view: DataView, bytes: Uint8Array, present: boolean): Value {
  const { kind, position, nullable } = slot
  if (kind === 'bool') return present && bytes[position] === TRUE
  if (kind === 'string') {
    const start = present ? getPlace(view, position) : 0
    if (start === 0) return nullable ? undefined : ''
    return decoder.decode(bytes.subarray(start + 3, start + 3 + getPlace(view, start)))
  }
  if (kind === 'long' || kind === 'dateTime') {
    const number = present ? getLong(view, position) : NOTHING
    if (number === NOTHING && nullable) return undefined
    if (kind === 'long') return number
    return new Date(number === NOTHING ? 0 : number / 1000)
  }
  return kind[present ? (bytes[position] ?? 0) : 0] ?? kind[0]
}

let buffer = { bytes: new Uint8Array(0), view: new DataView(new ArrayBuffer(0)) }

/** One buffer serves all rows, one after another. */
function bufferOf(size: number) {
  if (buffer.bytes.length < size) {
    const bytes = new Uint8Array(Math.max(size, 4096))
    buffer = { bytes, view: new DataView(bytes.buffer) }
  }
  return buffer
}

function setLong(view: DataView, position: number, value: number): void {
  view.setUint32(position, value >>> 0, true)
  view.setInt32(position + 4, Math.floor(value / HIGH_HALF), true)
}

function getLong(view: DataView, position: number): number {
  return view.getInt32(position + 4, true) * HIGH_HALF + view.getUint32(position, true)
}

function setPlace(view: DataView, position: number, place: number): void {
  view.setUint16(position, place & 0xffff, true)
  view.setUint8(position + 2, place >>> 16)
}

function getPlace(view: DataView, position: number): number {
  return view.getUint16(position, true) + view.getUint8(position + 2) * 0x10000
}
