/** After these a call rings no more, whoever it was for. */
export const callEndTypes: readonly unknown[] = [
  'call_cancelled',
  'call_ended',
  'call_rejected',
  'call_answered_elsewhere',
]

/** What the server and its pushes say about calls. */
export const callSignalTypes = [
  'incoming_call',
  'call_accepted',
  'call_cancelled',
  'call_ended',
  'call_rejected',
  'call_answered_elsewhere',
] as const

export function isCallSignal(type: unknown): boolean {
  return (callSignalTypes as readonly unknown[]).includes(type)
}
