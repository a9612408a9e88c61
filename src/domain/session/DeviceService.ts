import { deviceName } from '@/platform/device'
import { preferences } from '@/platform/preferences'

const KEY = 'app_device_id'

let idLoad: Promise<string> | undefined

/** How the server tells this device from the user's others. */
export const DeviceService = {
  /** Made once for each installation. */
  getDeviceId(): Promise<string> {
    // Two who ask at the same moment must not make two ids.
    idLoad ??= loadId().finally(() => {
      idLoad = undefined
    })
    return idLoad
  },

  /** Brand and model. */
  getDeviceName: (): Promise<string> => deviceName().catch(() => 'Android'),
}

async function loadId(): Promise<string> {
  const known = await preferences.text(KEY)
  if (known) return known
  const id = crypto.randomUUID()
  await preferences.set(KEY, id)
  return id
}
