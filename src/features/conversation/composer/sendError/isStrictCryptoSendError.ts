const chinese = [
  '严格加密模式下',
  '嚴格加密模式下',
  '端到端加密',
  '加密设备',
  '设备公钥',
  '加密版本',
  '数据库未升级',
  '设备密钥',
]

const english = [
  'strict encryption',
  'end-to-end encryption',
  'encrypted device',
  'device key',
  'device public key',
  'message encryption is currently disabled',
  'encryption-capable version',
]

/** Whether a message was refused because of how it has to be encrypted; only the words tell. */
export function isStrictCryptoSendError(error: string): boolean {
  const lower = error.toLowerCase()
  return chinese.some((words) => error.includes(words)) || english.some((w) => lower.includes(w))
}
