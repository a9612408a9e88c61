import type { ApiClient } from '@/domain/api/ApiClient'
import type { Secrets } from '@/platform/secrets'
import { e2eeTexts } from './e2eeTexts'
import { KeyRequestError } from './KeyRequestError'
import { generateJwkPair, importPrivateKey, importPublicKey } from './rsaKeys'

/** Whose keys they are, and where they lie. */
export interface KeyHolder {
  /** Empty while nobody is signed in. */
  userId(): string
  deviceId(): Promise<string>
  readonly secrets: Secrets
}

export interface DeviceKeyPair {
  readonly userId: string
  readonly deviceId: string
  readonly publicJwk: string
  readonly privateKey: CryptoKey
}

export const DEVICE_KEY_ALGORITHM = 'rsa-jwk-oaep-2048'

/** This device's key pair for the signed-in user. */
export class DeviceKeys {
  private loading: { readonly userId: string; readonly pair: Promise<DeviceKeyPair> } | undefined
  private registration: Promise<DeviceKeyPair> | undefined
  private announced: DeviceKeyPair | undefined

  constructor(
    private readonly api: ApiClient,
    private readonly holder: KeyHolder,
  ) {
    api.onIdentityChange(() => {
      this.loading = undefined
      this.registration = undefined
      this.announced = undefined
    })
  }

  /** The pair, once the server knows its public half; everybody who asks meanwhile waits for the same. */
  registered(): Promise<DeviceKeyPair> {
    if (this.registration) return this.registration
    const registration = this.register().finally(() => {
      if (this.registration === registration) this.registration = undefined
    })
    this.registration = registration
    return registration
  }

  /** The pair for reading: what was locked for it opens, whatever the server knows of it. */
  own(): Promise<DeviceKeyPair> {
    const { userId } = this
    if (this.loading?.userId === userId) return this.loading.pair
    const loading = { userId, pair: this.load(userId) }
    this.loading = loading
    loading.pair.catch(() => {
      if (this.loading === loading) this.loading = undefined
    })
    return loading.pair
  }

  /** Tells the server the key once in each session, whatever it was told before. */
  async announceOnce(): Promise<void> {
    const pair = await this.registered()
    if (pair !== this.announced) await this.announce(pair)
  }

  /** The server files the key under the session's user and device. */
  async announce(pair: DeviceKeyPair): Promise<void> {
    this.refuseOthers(pair)
    const body = { public_key: pair.publicJwk, algo: DEVICE_KEY_ALGORITHM }
    const reply = await this.api.put('/user/e2ee/device-key', body)
    if (reply.code !== 0) throw new KeyRequestError(reply, e2eeTexts.registrationFailed)
    this.refuseOthers(pair)
    this.announced = pair
    await this.holder.secrets.set(registrationEntry(pair.userId), pair.deviceId)
  }

  private async register(): Promise<DeviceKeyPair> {
    const pair = await this.own()
    const registeredDevice = await this.holder.secrets.get(registrationEntry(pair.userId))
    this.refuseOthers(pair)
    if (registeredDevice !== pair.deviceId) await this.announce(pair)
    return pair
  }

  private refuseOthers({ userId }: DeviceKeyPair): void {
    if (userId !== this.userId) throw new Error('Another session began')
  }

  private get userId(): string {
    return this.holder.userId() || 'anonymous'
  }

  private async load(userId: string): Promise<DeviceKeyPair> {
    const keys = (await this.stored(userId)) ?? (await this.create(userId))
    return { userId, deviceId: await this.holder.deviceId(), ...keys }
  }

  /** Nothing when a key is missing or spoilt. */
  private async stored(userId: string) {
    const publicJwk = await this.holder.secrets.get(publicEntry(userId))
    const privateJwk = await this.holder.secrets.get(privateEntry(userId))
    if (!publicJwk || !privateJwk) return undefined
    try {
      await importPublicKey(publicJwk)
      return { publicJwk, privateKey: await importPrivateKey(privateJwk) }
    } catch {
      // The error may quote the key.
      console.debug('[E2EE] The stored keys are unusable')
      return undefined
    }
  }

  private async create(userId: string) {
    const { publicJwk, privateJwk } = await generateJwkPair()
    // Others would go on writing for the old key if the new one were never registered.
    await this.holder.secrets.remove(registrationEntry(userId))
    await this.holder.secrets.set(publicEntry(userId), publicJwk)
    await this.holder.secrets.set(privateEntry(userId), privateJwk)
    return { publicJwk, privateKey: await importPrivateKey(privateJwk) }
  }
}

const publicEntry = (userId: string) => `e2ee_public_key_${userId}`
const privateEntry = (userId: string) => `e2ee_private_key_${userId}`
const registrationEntry = (userId: string) => `e2ee_registered_device_${userId}`
