import { type Http, HttpFailure, type HttpRequest } from '@/platform/http'

export type FakeAnswer =
  | { status?: number; body?: unknown; headers?: Record<string, string>; after?: number }
  | HttpFailure

/** Answers requests from a function and remembers them. */
export function fakeHttp(answer: (request: HttpRequest, count: number) => FakeAnswer) {
  const requests: HttpRequest[] = []
  const http: Http = async (request) => {
    requests.push(request)
    const given = answer(request, requests.length)
    if (given instanceof HttpFailure) throw given
    const { status = 200, body = { code: 0 }, headers = {}, after = 0 } = given
    if (after > 0) await wait(after, request.signal)
    const type = headers['content-type'] ?? ''
    const content = new Blob([typeof body === 'string' ? body : JSON.stringify(body)], { type })
    return {
      status,
      headers: new Headers(headers),
      text: () => content.text(),
      blob: async () => content,
    }
  }
  return { http, requests, paths: () => requests.map(({ url }) => url.replace(/^.*\/api\/v1/, '')) }
}

function wait(milliseconds: number, signal: AbortSignal | undefined): Promise<void> {
  return new Promise((resolve, reject) => {
    const cancel = () => reject(new HttpFailure('cancel'))
    if (signal?.aborted) return cancel()
    signal?.addEventListener('abort', cancel)
    setTimeout(resolve, milliseconds)
  })
}
