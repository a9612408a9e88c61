/** The photo or video that goes out to many. */
export interface BroadcastAttachment {
  /** On this device; once the server has the file, only its name. */
  readonly path: string
  readonly isVideo: boolean
  /** A GIF that plays once, in step for everybody. */
  readonly isCountdown: boolean
}

export const attachmentName = ({ path }: BroadcastAttachment) => path.split('/').at(-1) ?? ''
