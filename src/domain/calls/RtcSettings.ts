import { Fields, isObject } from '@/core/utils/json'
import type { CallPorts } from './CallPorts'

/** Whether the server lets its users call each other, and over which vendor. */
export class RtcSettings {
  /** Empty while calls are impossible. */
  appId = ''

  constructor(private readonly ports: Pick<CallPorts, 'api' | 'isEmulator'>) {}

  /** Answers whether the server has said so. What was known stays when it has not. */
  async load(): Promise<boolean> {
    const [{ code, data }, isEmulator] = await Promise.all([
      this.ports.api.get('/rtc/config'),
      this.ports.isEmulator(),
    ])
    if (code !== 0 || !isObject(data)) return false
    const reply = new Fields(data)
    const isEnabled = reply.isTrue('enabled') && !isEmulator
    this.appId = isEnabled ? reply.anyText('sdk_app_id', '').trim() : ''
    return true
  }
}
