/** The code in every text message that this server pretends to send. */
export const smsCode = '123456'

export type CodePurpose =
  | 'register'
  | 'sign-in'
  | 'reset-password'
  | 'change-password'
  | 'delete-account'
  | 'bind-phone'
  | 'old-phone'
  | 'new-phone'

const pauseMs = 60_000

/** Which codes were sent where; a code works once. */
export class VerificationCodes {
  private readonly sentAt = new Map<string, number>()

  /** Answers false when the last code for this purpose went out less than a minute ago. */
  send(purpose: CodePurpose, phone: string): boolean {
    const key = `${purpose} ${phone}`
    if (Date.now() - (this.sentAt.get(key) ?? 0) < pauseMs) return false
    this.sentAt.set(key, Date.now())
    return true
  }

  accept(purpose: CodePurpose, phone: string, code: string): boolean {
    const key = `${purpose} ${phone}`
    return code === smsCode && this.sentAt.delete(key)
  }
}
