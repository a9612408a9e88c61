import { type OpenRtcDriver, RtcFailure } from './RtcDriver'

/** The server's id says who carries sound and pictures. */
export const openRtcDriver: OpenRtcDriver = async (appId) => {
  throw new RtcFailure('engine', appId)
}
