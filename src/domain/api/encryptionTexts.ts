import { localized, type Texts } from '@/core/i18n/localized'

/** What was refused: the same fault is worded for each. */
export type EncryptedCall = 'send' | 'edit'

type CallTexts = Readonly<Record<EncryptedCall, Texts>>

interface Failure extends CallTexts {
  /** The words that tell it, in simplified Chinese as the server writes them. */
  readonly words: readonly string[]
}

const ENCRYPTION_OFF = '当前系统已关闭消息加密'

/** The settings changed after they were read. */
const changedMode: Readonly<Record<EncryptedCall, readonly string[]>> = {
  send: [ENCRYPTION_OFF, '严格加密模式下，消息必须使用端到端加密发送'],
  edit: [ENCRYPTION_OFF, '严格加密模式下，编辑消息必须使用端到端加密'],
}

export const unsupportedType: Texts = {
  zhCN: '严格加密模式下，当前消息类型暂不支持发送',
  zhTW: '嚴格加密模式下，當前消息類型暫不支持發送',
  en: 'Strict encryption mode does not support this message type yet.',
}

const refusals: readonly { word: string; text: Texts }[] = [
  {
    word: ENCRYPTION_OFF,
    text: {
      zhCN: ENCRYPTION_OFF,
      zhTW: '當前系統已關閉消息加密',
      en: 'Message encryption is currently disabled in system settings.',
    },
  },
  { word: '当前消息类型暂不支持发送', text: unsupportedType },
  {
    word: '消息必须使用端到端加密发送',
    text: {
      zhCN: '严格加密模式下，当前消息必须使用端到端加密发送',
      zhTW: '嚴格加密模式下，當前消息必須使用端到端加密發送',
      en: 'Strict encryption mode requires end-to-end encryption for this message.',
    },
  },
  {
    word: '编辑消息必须使用端到端加密',
    text: {
      zhCN: '严格加密模式下，编辑消息必须使用端到端加密',
      zhTW: '嚴格加密模式下，編輯消息必須使用端到端加密',
      en: 'Strict encryption mode requires end-to-end encryption to edit messages.',
    },
  },
]

const unknownFailure: CallTexts = {
  send: {
    zhCN: '严格加密模式下，当前会话暂时无法发送加密消息',
    zhTW: '嚴格加密模式下，當前會話暫時無法發送加密消息',
    en: 'Strict encryption mode cannot send encrypted messages in this chat right now.',
  },
  edit: {
    zhCN: '严格加密模式下，当前会话暂时无法编辑加密消息',
    zhTW: '嚴格加密模式下，當前會話暫時無法編輯加密消息',
    en: 'Strict encryption mode cannot edit encrypted messages in this chat right now.',
  },
}

const failures: readonly Failure[] = [
  {
    words: ['没有可用的加密设备'],
    send: {
      zhCN: '严格加密模式下，对方当前还没有可用的加密设备，请让对方登录最新版客户端后，再重新进入会话发送。',
      zhTW: '嚴格加密模式下，對方目前還沒有可用的加密設備，請讓對方登入最新版客戶端後，再重新進入會話發送。',
      en: 'Strict encryption mode requires the other side to have an available encrypted device. Ask them to sign in on the latest client, then reopen the chat and send again.',
    },
    edit: {
      zhCN: '严格加密模式下，对方当前还没有可用的加密设备，请让对方登录最新版客户端后再重试编辑。',
      zhTW: '嚴格加密模式下，對方目前還沒有可用的加密設備，請讓對方登入最新版客戶端後再重試編輯。',
      en: 'Strict encryption mode requires the other side to have an available encrypted device. Ask them to sign in on the latest client, then try editing again.',
    },
  },
  {
    words: ['未升级到加密版本'],
    send: {
      zhCN: '严格加密模式下，会话里仍有设备未升级到加密版本。请双方更新到最新版客户端，并重新登录后再发送。',
      zhTW: '嚴格加密模式下，會話裡仍有設備未升級到加密版本。請雙方更新到最新版客戶端，並重新登入後再發送。',
      en: 'Strict encryption mode still has devices in this chat that are not on an encryption-capable version. Update both clients and sign in again before sending.',
    },
    edit: {
      zhCN: '严格加密模式下，会话里仍有设备未升级到加密版本。请双方更新到最新版客户端，并重新登录后再重试编辑。',
      zhTW: '嚴格加密模式下，會話裡仍有設備未升級到加密版本。請雙方更新到最新版客戶端，並重新登入後再重試編輯。',
      en: 'Strict encryption mode still has devices in this chat that are not on an encryption-capable version. Update both clients and sign in again before retrying the edit.',
    },
  },
  {
    words: ['注册设备密钥失败'],
    send: {
      zhCN: '严格加密模式下，本机加密密钥注册失败。请重新登录一次后，再重试发送消息。',
      zhTW: '嚴格加密模式下，本機加密密鑰註冊失敗。請重新登入一次後，再重試發送消息。',
      en: 'Strict encryption mode failed to register this device key. Sign in again, then retry sending the message.',
    },
    edit: {
      zhCN: '严格加密模式下，本机加密密钥注册失败。请重新登录一次后，再重试编辑消息。',
      zhTW: '嚴格加密模式下，本機加密密鑰註冊失敗。請重新登入一次後，再重試編輯消息。',
      en: 'Strict encryption mode failed to register this device key. Sign in again, then retry editing the message.',
    },
  },
  {
    words: ['保存设备公钥失败', '数据库未升级'],
    send: {
      zhCN: '严格加密模式下，服务端设备密钥存储尚未升级完成。请重启最新后端服务后，再重新发送消息。',
      zhTW: '嚴格加密模式下，服務端設備密鑰存儲尚未升級完成。請重啟最新後端服務後，再重新發送消息。',
      en: 'Strict encryption mode is blocked because server-side device key storage is not fully upgraded yet. Restart the latest backend service, then send the message again.',
    },
    edit: {
      zhCN: '严格加密模式下，服务端设备密钥存储尚未升级完成。请重启最新后端服务后，再重试编辑消息。',
      zhTW: '嚴格加密模式下，服務端設備密鑰存儲尚未升級完成。請重啟最新後端服務後，再重試編輯消息。',
      en: 'Strict encryption mode is blocked because server-side device key storage is not fully upgraded yet. Restart the latest backend service, then retry editing the message.',
    },
  },
  {
    words: ['加密封装失败'],
    send: {
      zhCN: '严格加密模式下，本次消息加密封装失败。请稍后重试，或重新进入会话后再试。',
      zhTW: '嚴格加密模式下，本次消息加密封裝失敗。請稍後重試，或重新進入會話後再試。',
      en: 'Strict encryption mode failed to package this encrypted message. Try again later, or reopen the chat and retry.',
    },
    edit: {
      zhCN: '严格加密模式下，本次编辑的加密封装失败。请稍后重试，或重新进入会话后再试。',
      zhTW: '嚴格加密模式下，本次編輯的加密封裝失敗。請稍後重試，或重新進入會話後再試。',
      en: 'Strict encryption mode failed to package this encrypted edit. Try again later, or reopen the chat and retry.',
    },
  },
]

/** All of the above: whoever gets one of them has a text that is worded for the user already. */
export const encryptionTexts: readonly Texts[] = [
  ...refusals.map(({ text }) => text),
  ...[unknownFailure, ...failures].flatMap(({ send, edit }) => [send, edit]),
]

const failureIn = (message: string) =>
  failures.find(({ words }) => words.some((word) => message.includes(word)))

/** Whether the server wants the message in another form than its settings said a moment ago. */
export function wantsOtherMode(message: string, call: EncryptedCall): boolean {
  return changedMode[call].some((word) => message.includes(word))
}

/** The server's refusal; what it says about encryption is worded for the user. */
export function refusalText(message: string, call: EncryptedCall): string {
  const refusal = refusals.find(({ word }) => message.includes(word))
  const text = refusal?.text ?? failureIn(message)?.[call]
  return text ? localized(text) : message.trim()
}

/** Why this device could not encrypt. */
export function failureText(message: string, call: EncryptedCall): string {
  const failure = failureIn(message)
  if (failure) return localized(failure[call])
  const isTechnical = message.trim() === '' || /[\u4e00-\u9fff]/.test(message)
  return isTechnical ? localized(unknownFailure[call]) : message.trim()
}
