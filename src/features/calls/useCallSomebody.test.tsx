import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer, override } from '@/core/container/Container'
import { Deferred } from '@/core/utils/Deferred'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { fakeCalls } from '@/testing/fakeCalls'
import { showPage } from '@/testing/startClient'
import { useCallSomebody } from './useCallSomebody'

const ben = { uuid: 'ben', name: 'Ben', avatar: undefined }

function CallButton() {
  const call = useCallSomebody()
  return (
    <button type="button" onClick={() => void call(ben, 'voice')}>
      Call Ben
    </button>
  )
}

test('whoever calls over a slow network sees that it goes on', async () => {
  const calls = fakeCalls()
  const answer = new Deferred<boolean>()
  vi.spyOn(calls, 'startCall').mockReturnValue(answer.promise)
  showPage(createContainer([override(callServiceProvider, calls)]), <CallButton />)
  await page.getByRole('button', { name: 'Call Ben' }).click()
  const sign = page.getByText('正在呼叫...')
  await expect.element(sign).toBeVisible()
  answer.resolve(true)
  await expect.element(sign).not.toBeInTheDocument()
})
