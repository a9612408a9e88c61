import { preferences } from '@/platform/preferences'

/** Older versions stored the label instead of the key. */
const everything = ['all_media', 'Download All Media', '下载所有媒体', '下載所有媒體']

/** Whether the user lets videos be fetched before they are asked for. */
export async function allowsVideoBuffer(): Promise<boolean> {
  if ((await preferences.boolean('msg_auto_download_videos')) === false) return false
  if ((await preferences.boolean('storage_auto_video')) === false) return false
  const mode = await preferences.text('storage_wifi_mode')
  return mode === undefined || everything.includes(mode.trim())
}
