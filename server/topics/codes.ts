import type { Call } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { User } from '../world/Users'
import type { CodePurpose } from '../world/VerificationCodes'

const mainlandPhone = /^1[3-9]\d{9}$/

export function sendCode({ world }: Call, purpose: CodePurpose, phone: string) {
  if (!mainlandPhone.test(phone)) throw new Refusal(400, '手机号格式不正确')
  if (!world.codes.send(purpose, phone)) throw new Refusal(429, '请求过于频繁，请1分钟后再试')
}

export function checkCode({ world }: Call, purpose: CodePurpose, phone: string, code: string) {
  if (!world.codes.accept(purpose, phone, code)) throw new Refusal(400, '验证码错误')
}

export function phoneOf(user: User): string {
  if (!user.phone) throw new Refusal(403, '请先绑定手机号')
  return user.phone
}
