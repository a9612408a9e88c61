import type { ApiClient } from '@/domain/api/ApiClient'
import type { Secrets } from '@/platform/secrets'
import { e2eeTexts } from './e2eeTexts'
import { KeyRequestError } from './KeyRequestError'
import { generateJwkPair, importPrivateKey, importPublicKey } from './rsaKeys'

/** Whose keys they are, and where they lie. */
export interface KeyHolder {
  userId(): Promise<string | undefined>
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
  private loaded: DeviceKeyPair | undefined
  private registration: Promise<DeviceKeyPair> | undefined

  constructor(
    private readonly api: ApiClient,
    private readonly holder: KeyHolder,
  ) {
    api.onIdentityChange(() => {
      this.loaded = undefined
      this.registration = undefined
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

  private async register(): Promise<DeviceKeyPair> {
    const { identityRevision } = this.api
    const refuseOtherSession = () => {
      if (identityRevision !== this.api.identityRevision) throw new Error('Another session began')
    }
    const pair = await this.load()
    const entry = registrationEntry(pair.userId)
    const registeredDevice = await this.holder.secrets.get(entry)
    refuseOtherSession()
    this.loaded = pair
    if (registeredDevice === pair.deviceId) return pair

    const body = { public_key: pair.publicJwk, algo: DEVICE_KEY_ALGORITHM }
    const reply = await this.api.put('/user/e2ee/device-key', body)
    if (reply.code !== 0) throw new KeyRequestError(reply, e2eeTexts.registrationFailed)
    refuseOtherSession()
    await this.holder.secrets.set(entry, pair.deviceId)
    return pair
  }

  private async load(): Promise<DeviceKeyPair> {
    // Another window may have signed in somebody else since: this session keeps its own keys.
    if (this.loaded) return this.loaded
    const userId = (await this.holder.userId()) || 'anonymous'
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
