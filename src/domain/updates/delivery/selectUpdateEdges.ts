const MAX_EDGES = 3
/** This device, its own network, and groups of devices: no server answers there. */
const NOT_A_SERVER = /^(127\.|169\.254\.|2(2[4-9]|3\d)\.|::1$|fe[89ab]|ff)/i

/** Servers that are worth a connection of their own: different networks first. */
export function selectUpdateEdges(addresses: readonly string[]): string[] {
  const servers = new Set(addresses.filter((address) => !NOT_A_SERVER.test(address)))
  const networks = new Map<string, string>()
  for (const address of servers) {
    const network = networkOf(address)
    if (!networks.has(network)) networks.set(network, address)
  }
  return [...new Set([...networks.values(), ...servers])].slice(0, MAX_EDGES)
}

/** The first 24 bits of an IPv4 address, the first 48 of an IPv6 address. */
function networkOf(address: string): string {
  if (!address.includes(':')) return address.split('.', 3).join('.')
  const [head = '', tail] = address.toLowerCase().split('::')
  const groups = head.split(':').filter(Boolean)
  // What "::" leaves out is zero.
  if (tail !== undefined) groups.push('0', '0', '0')
  return groups
    .slice(0, 3)
    .map((group) => Number.parseInt(group, 16))
    .join(':')
}
