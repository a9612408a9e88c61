import { vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { delay } from '@/core/utils/delay'
import type { JsonObject } from '@/core/utils/json'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { CallPorts } from '@/domain/calls/CallPorts'
import { CallService } from '@/domain/calls/CallService'
import { openRtcDriverProvider, openRtcEngineProvider } from '@/domain/rtc/openRtcEngineProvider'
import { quietPorts } from './fakeCalls'
import { fakeConnection } from './fakeConnection'
import { fakeRtc } from './fakeRtc'

export const target = { uuid: 'ben', name: 'Ben', avatar: undefined }
export const pass = { user_sig: 'secret', rtc_user_id: '1', remote_rtc_user_id: '2' }
export const invitation = {
  type: 'incoming_call',
  call_id: 7,
  channel_name: 'room',
  caller_id: 'ben',
  caller_name: 'Ben',
  call_type: 'video',
}

/** What the server says, and after how many milliseconds. */
export type Answer = Partial<ApiResponse> & { after?: number }

export const usualAnswers: Readonly<Record<string, Answer>> = {
  'GET /rtc/config': { data: { enabled: true, sdk_app_id: 'loopback' } },
  'POST /call/create': { data: { ...pass, call_id: 7, channel_name: 'room' } },
  'POST /call/accept': { data: pass },
  'GET /call/token': { data: pass },
}

export type TestPhone = Awaited<ReturnType<typeof aCallPhone>>

/** Calls over a server, a room and a device that the test plays. */
export async function aCallPhone(
  given: Partial<CallPorts> = {},
  answers: Readonly<Record<string, Answer>> = {},
) {
  const rtc = fakeRtc()
  const connection = fakeConnection()
  const heard: string[] = []
  const ask = async (method: string, path: string, { reason = '' }: { reason?: string } = {}) => {
    heard.push(`${method} ${path} ${reason}`.trim())
    const request = `${method} ${path.replace(/\?.*/, '')}`
    const { after = 0, ...answer } = answers[request] ?? usualAnswers[request] ?? {}
    if (after > 0) await delay(after)
    return { code: 0, message: '', ...answer } as ApiResponse<never>
  }
  const api = {
    get: (path: string) => ask('GET', path),
    post: (path: string, body: unknown) => ask('POST', path, body as object),
    delete: (path: string) => ask('DELETE', path),
    identityRevision: 0,
  }
  const container = createContainer([override(openRtcDriverProvider, rtc.openDriver)])
  const calls = new CallService(
    quietPorts({
      api,
      socket: connection.service,
      openEngine: container.read(openRtcEngineProvider),
      ...given,
    }),
  )
  calls.onIncomingCall = vi.fn()
  calls.onCallEnded = vi.fn()
  void connection.service.connect('token')
  connection.socket().accept()
  const wait = (seconds = 0) => vi.advanceTimersByTimeAsync(seconds * 1_000)
  await wait()
  return {
    api,
    calls,
    rtc,
    wait,
    hear: (frame: JsonObject) => connection.socket().tell({ call_id: 7, ...frame }),
    /** What the server has heard of calls since the last look, with the reasons. */
    requests: () =>
      heard.splice(0).filter((line) => line.includes('/call/') && !line.includes('heartbeat')),
    heard,
  }
}

/** Each state by the doors that the client and the server use. */
export const into = {
  idle: async () => {},
  outgoing: async ({ calls, wait }: TestPhone) => {
    void calls.startCall(target, 'video')
    await wait()
  },
  incoming: async ({ hear, wait }: TestPhone) => {
    hear(invitation)
    await wait()
  },
  answered: async (phone: TestPhone) => {
    await into.incoming(phone)
    void phone.calls.acceptCall()
    await phone.wait()
  },
  connected: async (phone: TestPhone) => {
    await into.outgoing(phone)
    phone.rtc.events.userJoined('2')
  },
}
