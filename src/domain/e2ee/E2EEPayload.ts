import { type Fields, type JsonObject, readEach } from '@/core/utils/json'

/** The key of one message, locked for one device. */
export interface E2EEKeyEnvelope {
  readonly userId: string
  readonly deviceId: string
  readonly algo: string
  readonly encryptedKey: string
}

/** An encrypted message as it travels; bytes are written in `base64Url`. */
export interface E2EEPayload {
  readonly version: number
  readonly algo: string
  readonly ciphertext: string
  readonly iv: string
  readonly mac: string
  readonly envelopes: readonly E2EEKeyEnvelope[]
}

export const E2EEPayload = {
  fromJson: (json: Fields): E2EEPayload => ({
    version: Math.trunc(json.number('version') ?? 1),
    algo: json.anyText('algo', ''),
    ciphertext: json.anyText('ciphertext', ''),
    iv: json.anyText('iv', ''),
    mac: json.anyText('mac', ''),
    envelopes: readEach(json.list('envelopes') ?? [], readEnvelope),
  }),

  toJson: ({ envelopes, ...payload }: E2EEPayload): JsonObject => ({
    ...payload,
    envelopes: envelopes.map((envelope) => ({
      user_id: envelope.userId,
      device_id: envelope.deviceId,
      algo: envelope.algo,
      encrypted_key: envelope.encryptedKey,
    })),
  }),
}

const readEnvelope = (json: Fields): E2EEKeyEnvelope => ({
  userId: json.anyText('user_id', ''),
  deviceId: json.anyText('device_id', ''),
  algo: json.anyText('algo', ''),
  encryptedKey: json.anyText('encrypted_key', ''),
})
