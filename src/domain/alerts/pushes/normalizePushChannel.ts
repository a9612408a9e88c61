const names: Readonly<Record<string, string>> = {
  huawei: 'hms',
  mi: 'xiaomi',
  mipush: 'xiaomi',
  opush: 'oppo',
  heytap: 'oppo',
}
const known = ['apns', 'apns_voip', 'voip', 'apns-voip', 'fcm', 'hms', 'xiaomi', 'oppo', 'getui']

/** The server's name for a way on which pushes come; Google's for all that it does not know. */
export function normalizePushChannel(name = ''): string {
  const plain = name.trim().toLowerCase()
  if (known.includes(plain)) return plain
  return Object.hasOwn(names, plain) ? (names[plain] as string) : 'fcm'
}
