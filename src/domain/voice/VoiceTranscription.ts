import { delay } from '@/core/utils/delay'
import { Guard } from '@/core/utils/Guard'
import { anyText, isObject, type JsonObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { uploadFile } from '@/domain/media/uploadFile'
import { localFiles } from '@/platform/localFiles'

const MAX_BYTES = 5 * 1024 * 1024
const UPLOAD_LIMIT_MS = 20_000
const TOTAL_LIMIT_MS = 60_000
const MAX_POLLS = 48

/** Short recordings are ready soon, long ones take their time. */
const pollPause = (poll: number) => (poll < 3 ? 450 : 1_250)

/** Turns speech into text, on the server. Whatever ends without a text throws. */
export class VoiceTranscription {
  constructor(private readonly api: ApiClient) {}

  /** For a recording that has not been sent. */
  async draft(path: string, signal: AbortSignal): Promise<string> {
    const guard = this.guard(signal)
    const file = await localFiles.open(path)
    if (guard.stale || !file || file.size > MAX_BYTES) throw new Error('Recording unavailable')
    const first = await uploadFile(this.api, '/message/voice/transcribe/draft', {
      file: new File([await file.blob()], 'voice.m4a', { type: file.type }),
      signal: guard.signal,
      sendTimeout: UPLOAD_LIMIT_MS,
    })
    return textOf(first, guard, ({ draft_id }) => {
      if (typeof draft_id !== 'string' || !draft_id) throw new Error('Missing draft ID')
      return this.ask('/message/voice/transcribe/status', { draft_id }, guard)
    })
  }

  /** For a voice message of a conversation. */
  async message(chatId: string, msgId: string, signal: AbortSignal): Promise<string> {
    const guard = this.guard(signal)
    const path = '/message/voice/transcribe'
    const body = { chat_id: chatId, msg_id: msgId }
    const first = await this.ask(path, body, guard)
    return textOf(first, guard, () => this.ask(path, { ...body, poll: true }, guard))
  }

  private ask(path: string, body: JsonObject, { signal }: Guard): Promise<ApiResponse> {
    return this.api.post(path, body, { signal })
  }

  /** Stale when the caller gives up, or when another session begins. */
  private guard(signal: AbortSignal): Guard {
    const { identityRevision } = this.api
    const guard = new Guard(() => identityRevision === this.api.identityRevision)
    if (signal.aborted) guard.cancel()
    signal.addEventListener('abort', () => guard.cancel())
    return guard
  }
}

/** Asks again and again until the text is there. */
async function textOf(
  first: ApiResponse,
  guard: Guard,
  poll: (first: JsonObject) => Promise<ApiResponse>,
): Promise<string> {
  const deadline = Date.now() + TOTAL_LIMIT_MS
  const job = dataOf(first, guard)
  for (let polls = 0, data = job; ; polls++) {
    const text = anyText(data.transcript)?.trim()
    if (text) return text
    if (data.pending !== true || polls >= MAX_POLLS || Date.now() > deadline) {
      throw new Error('No transcript')
    }
    await delay(pollPause(polls), guard.signal)
    if (guard.stale) throw new Error('Cancelled')
    data = dataOf(await poll(job), guard)
  }
}

function dataOf({ code, data }: ApiResponse, guard: Guard): JsonObject {
  if (guard.stale || code !== 0 || !isObject(data)) throw new Error('Transcription unavailable')
  return data
}
