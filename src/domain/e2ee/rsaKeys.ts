import { Fields, parseJson } from '@/core/utils/json'
import { base64Url } from './base64Url'

const ALGORITHM = { name: 'RSA-OAEP', hash: 'SHA-1' }
const PUBLIC_EXPONENT = new Uint8Array([1, 0, 1])

/** A key pair in the text form in which it is stored and registered. */
interface JwkPair {
  readonly publicJwk: string
  readonly privateJwk: string
}

export async function generateJwkPair(): Promise<JwkPair> {
  const { privateKey } = await crypto.subtle.generateKey(
    { ...ALGORITHM, modulusLength: 2048, publicExponent: PUBLIC_EXPONENT },
    true,
    ['encrypt', 'decrypt'],
  )
  const { n, e, d, p, q } = await crypto.subtle.exportKey('jwk', privateKey)
  return {
    publicJwk: JSON.stringify({ kty: 'RSA', n, e }),
    privateJwk: JSON.stringify({ kty: 'RSA', n, e, d, p, q }),
  }
}

export function importPublicKey(jwk: string): Promise<CryptoKey> {
  const [n, e] = members(jwk, 'n', 'e')
  return crypto.subtle.importKey('jwk', { kty: 'RSA', n, e }, ALGORITHM, false, ['encrypt'])
}

/** Whether a text from outside is this key, however its members are written. */
export function isKey(text: string, publicJwk: string): boolean {
  const [modulus = ''] = members(publicJwk, 'n')
  return text.includes(modulus)
}

/** The engine wants three more numbers than are stored; they follow from the others. */
export function importPrivateKey(jwk: string): Promise<CryptoKey> {
  const [n = '', e = '', d = '', p = '', q = ''] = members(jwk, 'n', 'e', 'd', 'p', 'q')
  const [exponent, prime1, prime2] = [toNumber(d), toNumber(p), toNumber(q)]
  const key = {
    ...{ kty: 'RSA', n, e, d, p, q },
    dp: toText(exponent % (prime1 - 1n)),
    dq: toText(exponent % (prime2 - 1n)),
    qi: toText(inverse(prime2, prime1)),
  }
  return crypto.subtle.importKey('jwk', key, ALGORITHM, false, ['decrypt'])
}

function members(jwk: string, ...names: string[]): string[] {
  const json = Fields.of(parseJson(jwk))
  return names.map((name) => json.text(name, ''))
}

function toNumber(text: string): bigint {
  return base64Url.decode(text).reduce((number, byte) => (number << 8n) | BigInt(byte), 0n)
}

function toText(number: bigint): string {
  const digits = number.toString(16)
  const pairs = digits.padStart(digits.length + (digits.length % 2), '0').match(/../g) ?? []
  return base64Url.encode(Uint8Array.from(pairs, (pair) => Number.parseInt(pair, 16)))
}

/** The number that gives 1 when multiplied with `value`, modulo a prime. */
function inverse(value: bigint, modulus: bigint): bigint {
  let [previous, current] = [modulus, value % modulus]
  let [previousFactor, factor] = [0n, 1n]
  while (current > 0n) {
    const quotient = previous / current
    ;[previous, current] = [current, previous - quotient * current]
    ;[previousFactor, factor] = [factor, previousFactor - quotient * factor]
  }
  return ((previousFactor % modulus) + modulus) % modulus
}
