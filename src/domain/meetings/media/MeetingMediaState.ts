import { type HostOrders, noOrders } from './HostOrders'

/** Sound and pictures of a meeting, as the user has them. */
export interface MeetingMediaState {
  readonly line: 'off' | 'connecting' | 'connected'
  readonly isMuted: boolean
  readonly isCameraOff: boolean
  readonly orders: HostOrders
  /** The room's ids of the others, in an order that lasts. */
  readonly others: readonly string[]
  /** Whose camera is on, by the room's id. */
  readonly pictures: ReadonlyMap<string, MediaStreamTrack>
  readonly ownPicture: MediaStreamTrack | undefined
  /** What the user should know of them. */
  readonly notice: string | undefined
  /**
   * This device has left for good: whatever the server's list says, the user counts as outside until
   * the next entry of their own will.
   */
  readonly isOut: boolean
}

/** What is there only while the device is in the room. */
export const emptyRoom = {
  line: 'off',
  others: [],
  pictures: new Map(),
  ownPicture: undefined,
} as const satisfies Partial<MeetingMediaState>

export const noMedia: MeetingMediaState = {
  ...emptyRoom,
  isMuted: false,
  isCameraOff: false,
  orders: noOrders,
  notice: undefined,
  isOut: false,
}
