import { RtcFailure } from '@/platform/rtc/RtcDriver'

/** Entering the room or renewing the credentials took too long; the session is over. */
export class RtcTimeout extends RtcFailure {
  constructor() {
    super('client', 'timeout')
  }
}
