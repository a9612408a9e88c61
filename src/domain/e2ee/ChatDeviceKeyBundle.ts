import { anyText, type Fields, readEach } from '@/core/utils/json'

/** A device that can read encrypted messages. */
export interface ChatDeviceKey {
  readonly userId: string
  readonly deviceId: string
  readonly algo: string
  /** A JWK. */
  readonly publicKey: string
}

/** Who must be able to read what is written in a conversation, and on which devices. */
export interface ChatDeviceKeyBundle {
  readonly members: readonly string[]
  readonly devices: readonly ChatDeviceKey[]
}

export const ChatDeviceKeyBundle = {
  fromJson: (json: Fields): ChatDeviceKeyBundle => ({
    members: (json.list('members') ?? []).map((id) => anyText(id) ?? '').filter(Boolean),
    devices: readEach(json.list('devices') ?? [], (device) => ({
      userId: device.anyText('user_id', ''),
      deviceId: device.anyText('device_id', ''),
      algo: device.anyText('algo', ''),
      publicKey: device.anyText('public_key', ''),
    })),
  }),
}
