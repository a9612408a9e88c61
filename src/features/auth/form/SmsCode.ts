/** The code from a text message. */
export const SmsCode = {
  length: 6,

  input: { inputMode: 'numeric', autoComplete: 'one-time-code' },

  digitsOf: (text: string): string => text.replace(/\D/g, '').slice(0, SmsCode.length),
} as const
