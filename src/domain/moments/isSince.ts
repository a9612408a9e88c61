/** Clocks are never quite the same. */
const TOLERANCE_MS = 60_000

/** Whether the server has made something after the device had sent it, by the server's clock. */
export const isSince = (createdAt: Date, sentAt: number): boolean =>
  createdAt.getTime() >= sentAt - TOLERANCE_MS
