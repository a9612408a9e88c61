/** Random bytes of one message: half of them encrypt it, half of them sign it. */
export const KEY_BYTES = 64
const IV_BYTES = 16

interface SealedBytes {
  readonly ciphertext: Uint8Array<ArrayBuffer>
  readonly iv: Uint8Array<ArrayBuffer>
  readonly mac: Uint8Array<ArrayBuffer>
}

export async function seal(
  key: Uint8Array<ArrayBuffer>,
  plaintext: Uint8Array<ArrayBuffer>,
): Promise<SealedBytes> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES))
  const encrypted = await crypto.subtle.encrypt(
    { name: 'AES-CBC', iv },
    await encryptionKey(key, 'encrypt'),
    plaintext,
  )
  const ciphertext = new Uint8Array(encrypted)
  const mac = await crypto.subtle.sign(
    'HMAC',
    await signingKey(key, 'sign'),
    joined(iv, ciphertext),
  )
  return { ciphertext, iv, mac: new Uint8Array(mac) }
}

/** Undefined when a single byte is not as it was sealed. */
export async function unseal(
  key: Uint8Array<ArrayBuffer>,
  { ciphertext, iv, mac }: SealedBytes,
): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const signing = await signingKey(key, 'verify')
  const isGenuine = await crypto.subtle.verify('HMAC', signing, mac, joined(iv, ciphertext))
  if (!isGenuine) return undefined
  const plaintext = await crypto.subtle.decrypt(
    { name: 'AES-CBC', iv },
    await encryptionKey(key, 'decrypt'),
    ciphertext,
  )
  return new Uint8Array(plaintext)
}

const encryptionKey = (key: Uint8Array<ArrayBuffer>, use: 'encrypt' | 'decrypt') =>
  crypto.subtle.importKey('raw', key.subarray(0, 32), 'AES-CBC', false, [use])

const signingKey = (key: Uint8Array<ArrayBuffer>, use: 'sign' | 'verify') =>
  crypto.subtle.importKey(
    'raw',
    key.subarray(32, KEY_BYTES),
    { name: 'HMAC', hash: 'SHA-256' },
    false,
    [use],
  )

function joined(a: Uint8Array, b: Uint8Array): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(a.length + b.length)
  bytes.set(a)
  bytes.set(b, a.length)
  return bytes
}
