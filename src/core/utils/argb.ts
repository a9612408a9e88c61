/** A stored colour, one integer of 32 bits with the opacity in front, as CSS writes it. */
export function colorFromArgb(argb: number): string {
  const digits = (argb >>> 0).toString(16).padStart(8, '0')
  const [alpha, color] = [digits.slice(0, 2), digits.slice(2)]
  return alpha === 'ff' ? `#${color}` : `#${color}${alpha}`
}

/** @param color `#rrggbb` or `#rrggbbaa` */
export function argbFromColor(color: string): number {
  const digits = color.slice(1).padEnd(8, 'f')
  return Number.parseInt(digits.slice(6) + digits.slice(0, 6), 16)
}
