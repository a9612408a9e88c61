import { demoInviteCode } from '../topics/registration'
import { smsCode } from '../world/VerificationCodes'
import { demoAccounts } from './accounts'

/** What a developer needs to know to sign in, for the console. */
export function startUpLines(): string[] {
  const accounts = demoAccounts.map(
    ({ username, phone, note }) => `  ${username.padEnd(7)} ${phone}   ${note}`,
  )
  return [
    'Sign in as one of these; they can talk to each other.',
    ...accounts,
    `Password: ${demoAccounts[0]?.password}   Every text-message code: ${smsCode}   Invite code: ${demoInviteCode}`,
  ]
}
