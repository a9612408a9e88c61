import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import type { Availability } from '@/domain/session/UsernameCheck'
import type { LocalFile } from '@/platform/localFiles'
import { CodeSender, type CodeSending } from '../form/CodeSender'
import type { FormState } from '../form/FormNotifier'

export interface RegisterForm extends FormState {
  readonly mode: SystemSettings['registrationMode']
  readonly byPhone: boolean
  readonly needsInviteCode: boolean
  readonly username: string
  readonly availability: Availability
  readonly phone: string
  readonly code: string
  readonly sending: CodeSending
  readonly nickname: string
  readonly password: string
  readonly confirmation: string
  readonly inviteCode: string
  readonly agreed: boolean
  readonly photo?: LocalFile
}

export const emptyRegisterForm: RegisterForm = {
  mode: 'account',
  byPhone: false,
  needsInviteCode: false,
  username: '',
  availability: { status: 'unknown' },
  phone: '',
  code: '',
  sending: CodeSender.idle,
  nickname: '',
  password: '',
  confirmation: '',
  inviteCode: '',
  agreed: false,
  busy: false,
}
