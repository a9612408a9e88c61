import { afterEach, expect, test, vi } from 'vitest'
import { AgoraDriver } from './AgoraDriver'
import type { RtcDriverEvents, RtcRoom } from './RtcDriver'
import { TrtcDriver } from './TrtcDriver'

/** The vendors' libraries, as far as the drivers use them; a test plays their clouds with `tell`. */
const { sdk, tell } = vi.hoisted(() => {
  const listeners = new Map<string, (...news: unknown[]) => void>()
  const done = () => vi.fn(async () => {})
  const sdk = {
    on: (event: string, listen: () => void) => listeners.set(event, listen),
    enterRoom: done(),
    exitRoom: done(),
    startLocalAudio: done(),
    updateLocalAudio: done(),
    stopLocalAudio: done(),
    stopLocalVideo: done(),
    join: done(),
    leave: done(),
    publish: done(),
    unpublish: done(),
    createCamera: vi.fn(),
    createMicrophone: vi.fn(),
  }
  const tell = (event: string, ...news: unknown[]) => listeners.get(event)?.(...news)
  return { sdk, tell }
})

vi.mock('trtc-sdk-v5', () => ({
  default: {
    EVENT: { CONNECTION_STATE_CHANGED: 'state', ERROR: 'error' },
    TYPE: {},
    create: () => sdk,
    setLogLevel() {},
  },
}))

vi.mock('agora-rtc-sdk-ng/esm', () => ({
  createClient: () => sdk,
  createCameraVideoTrack: sdk.createCamera,
  createMicrophoneAudioTrack: sdk.createMicrophone,
  onAutoplayFailed() {},
  setLogLevel() {},
}))

const room: RtcRoom = {
  channel: 'c',
  userId: '7',
  token: 'old',
  privateMapKey: '',
  subscribeVideo: true,
}

function listener() {
  const told: unknown[][] = []
  const hear = (name: keyof RtcDriverEvents) => (news?: unknown) => told.push([name, news])
  const events = {
    videoChanged() {},
    connection: hear('connection'),
    terminated: hear('terminated'),
    failed: hear('failed'),
    deviceLost: hear('deviceLost'),
  }
  return { told, events: events as unknown as RtcDriverEvents }
}

afterEach(() => vi.clearAllMocks())

test('only a line that breaks by itself is lost, not one that new credentials need', async () => {
  const { told, events } = listener()
  const driver = new TrtcDriver(1_400, events)
  await driver.join(room)
  sdk.exitRoom.mockImplementationOnce(async () => tell('state', { state: 'DISCONNECTED' }))
  await driver.renew({ token: 'new', privateMapKey: 'k' })
  expect(sdk.enterRoom).toHaveBeenLastCalledWith(
    expect.objectContaining({ strRoomId: 'c', userSig: 'new', privateMapKey: 'k' }),
  )
  expect(told).toEqual([])
  tell('state', { state: 'DISCONNECTED' })
  expect(told).toEqual([['connection', 'lost']])
})

test('whoever mutes while the microphone still opens is not heard', async () => {
  const driver = new TrtcDriver(1_400, listener().events)
  const opening = driver.setMicrophone(true)
  await Promise.all([opening, driver.setMicrophone(false)])
  expect(sdk.startLocalAudio).toHaveBeenCalledOnce()
  expect(sdk.updateLocalAudio.mock.calls).toEqual([[{ mute: true }], [{ mute: true }]])
})

test.each([
  [{ code: 5400, extraCode: -100018 }, 'usersig'],
  [{ code: 5400 }, 'trtc'],
  [{ code: 5300, extraCode: 5302 }, 'client'],
  [new Error('odd'), 'trtc'],
])('an entry that fails with %o', async (error, reason) => {
  sdk.enterRoom.mockRejectedValueOnce(error)
  const driver = new TrtcDriver(1_400, listener().events)
  await expect(driver.join(room)).rejects.toMatchObject({ reason })
})

test('a camera that opens only after the end is closed', async () => {
  const track = { close: vi.fn() }
  sdk.createCamera.mockResolvedValue(track)
  const driver = new AgoraDriver('app', listener().events)
  const opening = driver.setCamera(true)
  await driver.leave()
  await expect(opening).rejects.toThrow()
  expect(track.close).toHaveBeenCalledOnce()
  expect(driver.video()).toBeUndefined()
})

test('a microphone that is unplugged gives way to another one, if there is any', async () => {
  const noOther = new Error('No device')
  const tracks = [0, 1].map(() => ({ on: vi.fn(), close: vi.fn(), setMuted: vi.fn() }))
  for (const track of tracks) sdk.createMicrophone.mockResolvedValueOnce(track)
  sdk.createMicrophone.mockRejectedValueOnce(noOther)
  const agora = listener()
  await new AgoraDriver('app', agora.events).setMicrophone(true)
  for (const track of tracks) {
    expect(agora.told).toEqual([])
    await track.on.mock.lastCall?.[1]()
    expect(track.close).toHaveBeenCalledOnce()
  }
  expect(agora.told).toEqual([['deviceLost', 'microphone']])

  // This vendor has looked for another one by itself.
  const trtc = listener()
  await new TrtcDriver(1_400, trtc.events).setMicrophone(true)
  sdk.startLocalAudio.mockRejectedValueOnce(noOther)
  tell('error', { code: 5300, extraCode: 5309 })
  await vi.waitFor(() => expect(trtc.told).toEqual([['deviceLost', 'microphone']]))
})

test.each([
  ['UID_BANNED', 'terminated', 'removed'],
  ['CHANNEL_BANNED', 'terminated', 'ended'],
  ['NETWORK_ERROR', 'connection', 'lost'],
  ['TOKEN_EXPIRE', 'failed', expect.objectContaining({ reason: 'usersig' })],
])('a room that closes for %s', async (reason, event, news) => {
  const { told, events } = listener()
  await new AgoraDriver('app', events).join(room)
  tell('connection-state-change', 'DISCONNECTED', 'CONNECTED', reason)
  expect(told).toEqual([[event, news]])
})

test.each(['0', '-1', '4294967296', 'ann'])('the user id %s opens no room', async (userId) => {
  const driver = new AgoraDriver('app', listener().events)
  await expect(driver.join({ ...room, userId })).rejects.toThrow()
  expect(sdk.join).not.toHaveBeenCalled()
})
