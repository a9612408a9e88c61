import { RtcFailure } from '@/platform/rtc/RtcDriver'

/** A device holds one session at a time: another call or meeting has it. */
export function isSessionTaken(error: unknown): boolean {
  return error instanceof RtcFailure && error.code === 'busy'
}
