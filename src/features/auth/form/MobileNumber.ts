/** A phone number of mainland China, written without its country code. */
export const MobileNumber = {
  input: { type: 'tel', inputMode: 'numeric', autoComplete: 'tel-national' },

  /** What a person types or the browser fills in, without blanks, signs and country code. */
  digitsOf: (text: string): string =>
    text
      .replace(/\D/g, '')
      .replace(/^(?:00)?86(?=1)/, '')
      .slice(0, 11),

  isValid: (digits: string): boolean => /^1[3-9]\d{9}$/.test(digits),
} as const
