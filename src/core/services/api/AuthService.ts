import { Notifier } from '../../container/Notifier'
import { isObject } from '../../utils/json'
import type { ApiClient } from './ApiClient'
import type { ApiResponse } from './ApiResponse'
import type { AuthState } from './AuthState'
import { TokenStorage } from './TokenStorage'
import { User } from './User'

export interface LoginRequest {
  username: string
  password: string
  byPhone: boolean
  deviceId: string
  deviceName: string
}

/** Who is signed in on this device. */
export class AuthService extends Notifier<AuthState> {
  constructor(private readonly api: ApiClient) {
    super({ status: 'initial' })
    api.onTokenExpired = () => this.publish({ status: 'unauthenticated' })
    void this.restore()
  }

  async login(request: LoginRequest): Promise<ApiResponse> {
    this.publish({ status: 'loading' })
    const reply = await this.api.post('/auth/login', {
      username: request.username,
      by_phone: request.byPhone || undefined,
      password: request.password,
      device_id: request.deviceId,
      device_type: 'android',
      device_name: request.deviceName,
    })
    const { data } = reply
    if (reply.code !== 0 || !isObject(data)) {
      this.publish({ status: 'unauthenticated' })
      return reply
    }
    const user = User.fromJson(data.user)
    const token = String(data.token)
    this.api.setToken(token)
    await TokenStorage.saveToken(token)
    await TokenStorage.saveUserData(user.toJson())
    this.publish({ status: 'authenticated', user, token })
    return reply
  }

  async logout(): Promise<void> {
    await TokenStorage.clear()
    this.api.clearToken()
    this.publish({ status: 'unauthenticated' })
  }

  private async restore(): Promise<void> {
    const token = await TokenStorage.getToken()
    const data = await TokenStorage.getUserData()
    if (!token || !data) return this.publish({ status: 'unauthenticated' })
    this.api.setToken(token)
    this.publish({ status: 'authenticated', user: User.fromJson(data), token })
  }
}
