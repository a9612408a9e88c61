import { deviceName } from '@/platform/device'
import { preferences } from '@/platform/preferences'

export const DEVICE_ID_KEY = 'app_device_id'

/** Two who ask at the same moment must not make two ids, nor must a device without room for it. */
let idLoad: Promise<string> | undefined

/** How the server tells this device from the user's others. */
export const DeviceService = {
  /** Made once for each installation. */
  getDeviceId(): Promise<string> {
    idLoad ??= loadId().catch((error) => {
      idLoad = undefined
      throw error
    })
    return idLoad
  },

  /** Brand and model. */
  getDeviceName: (): Promise<string> => deviceName().catch(() => 'Android'),
}

async function loadId(): Promise<string> {
  const known = await preferences.text(DEVICE_ID_KEY)
  if (known) return known
  const id = crypto.randomUUID()
  await preferences
    .set(DEVICE_ID_KEY, id)
    .catch((error) => console.debug('[Device] Id not stored:', error))
  return id
}
