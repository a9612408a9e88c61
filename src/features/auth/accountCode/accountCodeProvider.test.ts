import { expect, onTestFinished, test, vi } from 'vitest'
import { openForm } from '../testing/openForm'
import { accountCodeProvider } from './accountCodeProvider'

test('two quick taps ask for one code; a moment later there can be another', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { form, bodiesTo } = openForm(accountCodeProvider('password'))
  const sent = () => bodiesTo('/user/password/send-change-code').length
  await form.sendCode()
  await form.sendCode()
  expect(sent()).toBe(1)
  await vi.advanceTimersByTimeAsync(1_000)
  await form.sendCode()
  expect(sent()).toBe(2)
})
