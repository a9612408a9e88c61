import { isNative } from './shell'

/** Where the system lets the user give the client its rights. Browsers show no such page. */
export async function openAppSettings(): Promise<void> {
  if (!isNative()) return
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  })
}
