import type { RawData } from 'ws'

export type ClientFrame = Readonly<Record<string, unknown>>

/** What is no JSON object is no frame. */
export function readFrame(data: RawData): ClientFrame | undefined {
  try {
    const frame: unknown = JSON.parse(String(data))
    return typeof frame === 'object' && frame !== null ? (frame as ClientFrame) : undefined
  } catch {
    return undefined
  }
}
