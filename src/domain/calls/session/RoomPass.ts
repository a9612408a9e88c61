import { Fields, isObject } from '@/core/utils/json'
import { readRtcCredentials, readRtcExpiry } from '@/domain/rtc/rtcCredentials'
import type { RtcCredentials } from '@/platform/rtc/RtcDriver'

/** What lets this device into the room of a call. */
export interface RoomPass extends RtcCredentials {
  readonly userId: string
  /** The other party's id in the room, when the server knows it. */
  readonly peerId: string | undefined
  readonly expiry: Date | undefined
}

/** Nothing when the device could not get in with it. */
export function readRoomPass(data: unknown): RoomPass | undefined {
  if (!isObject(data)) return undefined
  const reply = new Fields(data)
  const credentials = readRtcCredentials(reply)
  const userId = reply.anyText('rtc_user_id', '').trim()
  if (!credentials.token || !userId) return undefined
  return {
    ...credentials,
    userId,
    peerId: reply.anyText('remote_rtc_user_id', '').trim() || undefined,
    expiry: readRtcExpiry(reply),
  }
}
