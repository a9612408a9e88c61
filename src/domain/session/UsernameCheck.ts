import { Guards } from '@/core/utils/Guard'
import { Fields } from '@/core/utils/json'
import { Timer } from '@/core/utils/Timer'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'

const PAUSE_MS = 500
export const SHORTEST_USERNAME = 3

export interface Availability {
  readonly status: 'unknown' | 'checking' | 'free' | 'taken'
  /** The server's words on a name that is taken. */
  readonly message?: string
}

/** Asks the server, whenever the typing pauses, whether the name is still free. */
export class UsernameCheck {
  private readonly pause = new Timer()
  private readonly questions = new Guards()

  constructor(
    private readonly api: ApiClient,
    private readonly changed: (availability: Availability) => void,
  ) {}

  typed(username: string): void {
    this.stop()
    if (username.length < SHORTEST_USERNAME) {
      this.changed({ status: 'unknown' })
      return
    }
    this.changed({ status: 'checking' })
    this.pause.start(PAUSE_MS, () => void this.ask(username))
  }

  stop(): void {
    this.pause.stop()
    this.questions.cancelAll()
  }

  private async ask(username: string): Promise<void> {
    const guard = this.questions.newest()
    const { signal } = guard
    const reply = await this.api.post('/auth/check-username', { username }, { read, signal })
    if (!guard.stale) this.changed(availabilityIn(reply))
  }
}

const read = (data: unknown) => {
  const fields = Fields.of(data)
  return { available: fields.isTrue('available'), message: fields.text('message') }
}

function availabilityIn({ code, data }: ApiResponse<ReturnType<typeof read>>): Availability {
  if (code !== 0 || !data) return { status: 'unknown' }
  const message = localizeServerMessage(data.message, {
    zhCN: '用户名状态获取失败',
    zhTW: '取得使用者名稱狀態失敗',
    en: 'Failed to check username status.',
  })
  return { status: data.available ? 'free' : 'taken', message }
}
