/** What the server and its pushes say about calls. */
export const callSignalTypes: readonly unknown[] = [
  'incoming_call',
  'call_accepted',
  'call_cancelled',
  'call_ended',
  'call_rejected',
  'call_answered_elsewhere',
]
