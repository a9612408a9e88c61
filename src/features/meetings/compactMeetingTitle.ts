const HALF_OF_A_CHARACTER = /[\uD800-\uDBFF]$/

export function compactMeetingTitle(title: string, maxLength: number): string {
  const whole = title.trim()
  if (whole.length <= maxLength) return whole
  return `${whole.slice(0, maxLength).replace(HALF_OF_A_CHARACTER, '')}...`
}
