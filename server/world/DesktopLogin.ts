import type { Device } from './Sessions'

/** A desktop that waits for the phone to let it in. */
export interface DesktopLogin {
  secret: string
  device: Device
  createdAt: number
  /** There once the phone has agreed. */
  token?: string
}
