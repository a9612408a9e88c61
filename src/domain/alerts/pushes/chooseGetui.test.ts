import { expect, test, vi } from 'vitest'
import { preferences } from '@/platform/preferences'
import { FakeChannel } from '@/testing/FakeChannel'
import { chooseGetui } from './chooseGetui'
import { GetuiSession, getuiKeys } from './GetuiSession'

/** Each test has an account of its own, since what was chosen is stored. */
function offerTo(account: string, answer: () => boolean | Promise<boolean>) {
  vi.stubGlobal('Notification', { permission: 'granted' })
  const channel = new FakeChannel({
    getGetuiAvailability: true,
    getGetuiInstallId: 'phone',
    setGetuiSession: true,
  })
  const signedIn = { uuid: account }
  const session = new GetuiSession({
    channel,
    preferences,
    account: () => signedIn.uuid,
    deregister: async () => true,
  })
  const askConsent = vi.fn(async () => answer())
  const isCurrent = () => signedIn.uuid === account
  const offer = ({ automatic }: { automatic: boolean }) =>
    chooseGetui({ session, account, automatic, isCurrent, askConsent })
  return { offer, askConsent, signedIn }
}

test('whoever has declined is left alone, and may still ask for it', async () => {
  const { offer, askConsent } = offerTo('ann', () => false)
  const both = [offer({ automatic: true }), offer({ automatic: true })]
  expect(await Promise.all(both)).toEqual(['declined', 'skipped'])
  expect(await offer({ automatic: true })).toBe('skipped')
  expect(askConsent).toHaveBeenCalledOnce()
  askConsent.mockResolvedValue(true)
  expect(await offer({ automatic: false })).toBe('enabled')
})

test('without notifications nobody has agreed to anything', async () => {
  const { offer } = offerTo('ben', () => true)
  vi.stubGlobal('Notification', { permission: 'denied' })
  expect(await offer({ automatic: true })).toBe('blocked')
  expect(await preferences.boolean(getuiKeys('ben').consent)).toBeUndefined()
})

test('an answer that comes after the sign-out does not count', async () => {
  const { offer, signedIn } = offerTo('cem', () => {
    signedIn.uuid = ''
    return true
  })
  expect(await offer({ automatic: true })).toBe('skipped')
  signedIn.uuid = 'cem'
  expect(await preferences.boolean(getuiKeys('cem').asked)).toBeUndefined()
})
