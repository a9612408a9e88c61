/** A phone number of which others who look on see the ends only. */
export function phoneText(phone: string | undefined): string | undefined {
  if (!phone) return undefined
  return phone.length < 11 ? phone : `+86 ${phone.slice(0, 3)}****${phone.slice(-4)}`
}
