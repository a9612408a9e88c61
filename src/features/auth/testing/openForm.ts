import { onTestFinished, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import type { Notifier } from '@/core/container/Notifier'
import type { NotifierProvider } from '@/core/container/provider'
import type { JsonObject } from '@/core/utils/json'
import { httpProvider } from '@/domain/api/apiClientProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'

type Server = (path: string, body: JsonObject) => FakeAnswer | undefined

/** Opens what stands behind a page, before a server that agrees to everything else. */
export function openForm<N extends Notifier<unknown>>(
  provider: NotifierProvider<N>,
  answer: Server = () => undefined,
) {
  const log = vi.spyOn(console, 'debug').mockImplementation(() => {})
  onTestFinished(() => log.mockRestore())
  const sent: [path: string, body: JsonObject][] = []
  const { http } = fakeHttp(({ url, body }) => {
    const path = url.replace(/^.*\/api\/v1/, '')
    const fields: JsonObject = typeof body === 'string' ? JSON.parse(body) : {}
    sent.push([path, fields])
    return answer(path, fields) ?? { body: { code: 0, data: {} } }
  })
  const container = createContainer([override(httpProvider, http)])
  const close = container.listen(provider, () => {})
  onTestFinished(() => container.dispose())
  const bodiesTo = (path: string) => sent.filter(([to]) => to === path).map(([, body]) => body)
  return { container, form: container.notifier(provider), bodiesTo, close }
}

export const refusal = (code: number, message: string, data?: unknown): FakeAnswer => ({
  body: { code, message, data },
})
