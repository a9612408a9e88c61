import type { CallInfo } from '@/domain/calls/CallInfo'

export function aCall(facts: Partial<CallInfo> = {}): CallInfo {
  return {
    callId: '7',
    channelName: 'call-7',
    callerId: 'ben',
    callerName: 'Ben',
    callType: 'voice',
    isOutgoing: false,
    startTime: new Date(),
    ...facts,
  }
}
