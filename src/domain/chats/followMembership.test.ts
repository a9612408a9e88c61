import { expect, onTestFinished, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { provider } from '@/core/container/provider'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { fakeConnection } from '@/testing/fakeConnection'
import { fakeHttp } from '@/testing/fakeHttp'
import { chatDetailProvider } from './chatDetailProvider'
import { followMembership } from './followMembership'

test('a membership that ends or begins is told, also when both happened without a connection', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let role = 1
  const { http } = fakeHttp(() => ({ body: { code: 0, data: { id: 'team', my_role: role } } }))
  const connection = fakeConnection()
  const container = createContainer([
    override(accountProvider, 'ann'),
    override(apiClientProvider, new ApiClient(http)),
    override(webSocketServiceProvider, connection.service),
  ])
  const changed = vi.fn()
  container.notifier(provider((ref) => followMembership(ref, 'team', changed)))
  void connection.service.connect('token')
  await vi.advanceTimersByTimeAsync(1_000)
  connection.socket().accept()

  const learnRole = async (next: number) => {
    role = next
    container.invalidate(chatDetailProvider('team'))
    await vi.advanceTimersByTimeAsync(1_000)
  }
  await learnRole(2)
  expect(changed).not.toHaveBeenCalled()
  await learnRole(0)
  expect(changed).toHaveBeenLastCalledWith(false)
  await learnRole(1)
  expect(changed).toHaveBeenLastCalledWith(true)
  connection.socket().tell({ type: 'new_chat', message: { id: 'other' } })
  expect(changed).toHaveBeenCalledTimes(2)
  connection.socket().tell({ type: 'new_chat', message: { id: 'team' } })
  expect(changed).toHaveBeenCalledTimes(3)
})
