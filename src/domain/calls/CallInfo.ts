export type CallType = 'voice' | 'video'

/** One call between two people. */
export interface CallInfo {
  /** The server's number, as text: it may be larger than a JavaScript number holds. */
  readonly callId: string
  readonly channelName: string
  /** The other party, whoever called. */
  readonly callerId: string
  readonly callerName: string
  readonly callerAvatar?: string | undefined
  readonly callType: CallType
  readonly isOutgoing: boolean
  readonly startTime: Date
  /** When the other party came in. */
  readonly connectTime?: Date | undefined
  /** Who the other party is in the room; unknown until the server or the room tells. */
  readonly remoteRtcUserId?: string | undefined
}

/** The person to call, and what the page of the call shows of them. */
export interface CallTarget {
  readonly uuid: string
  readonly name: string
  readonly avatar: string | undefined
}
