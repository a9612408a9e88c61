import { base64Url } from '@/domain/e2ee/base64Url'

/** A key is its name, and what it locks begins with that name. */
interface VirtualKey {
  readonly name: string
}

let keys = 0

const bytesOf = (data: BufferSource) =>
  ArrayBuffer.isView(data)
    ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength)
    : new Uint8Array(data)

const textOf = (data: BufferSource) => Buffer.from(bytesOf(data)).toString('latin1')
const fromText = (text: string) => Uint8Array.from(Buffer.from(text, 'latin1')).buffer

const sign = async (_: unknown, { name }: VirtualKey, data: BufferSource) =>
  fromText(`${name}${bytesOf(data).reduce((sum, byte) => (sum * 31 + byte) % 1_000_003, 7)}`)

/**
 * Locks and opens at once. The engine takes time of its own for it, which nobody can play again where all else
 * happens in virtual time.
 */
const virtualCipher = {
  generateKey: async () => ({ privateKey: { name: `key-${String(++keys).padStart(9, '0')}` } }),
  exportKey: async (_: string, { name }: VirtualKey) => ({
    n: name,
    e: 'AQAB',
    d: 'Aw',
    p: 'Bw',
    q: 'Cw',
  }),
  importKey: async (_: string, data: { n: string } | Uint8Array): Promise<VirtualKey> => ({
    name: data instanceof Uint8Array ? base64Url.encode(data) : data.n,
  }),
  encrypt: async (_: unknown, { name }: VirtualKey, data: BufferSource) =>
    fromText(name + textOf(data)),
  decrypt: async (_: unknown, { name }: VirtualKey, data: BufferSource) => {
    const text = textOf(data)
    if (!text.startsWith(name)) throw new Error('Locked with another key')
    return fromText(text.slice(name.length))
  },
  sign,
  verify: async (_: unknown, key: VirtualKey, mark: BufferSource, data: BufferSource) =>
    textOf(mark) === textOf(await sign(_, key, data)),
  digest: crypto.subtle.digest.bind(crypto.subtle),
}

export function encryptInVirtualTime(): void {
  Object.defineProperty(crypto, 'subtle', { value: virtualCipher, configurable: true })
}

/** What an encrypted message says, for tests that compare it. */
export function openedContent(e2ee: Readonly<Record<string, unknown>>): Record<string, unknown> {
  const text = Buffer.from(base64Url.decode(String(e2ee.ciphertext))).toString()
  return JSON.parse(text.slice(text.indexOf('{'))).content
}

/** Whether one of the message's envelopes opens with the key of this name. */
export const isLockedFor = (name: string, e2ee: Readonly<Record<string, unknown>>): boolean =>
  (e2ee.envelopes as { encrypted_key: string }[]).some(({ encrypted_key }) =>
    textOf(base64Url.decode(encrypted_key)).startsWith(name),
  )
