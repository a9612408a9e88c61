/** What the server calls a member's standing when it tells about it. */
export const ChatRole = { none: 0, member: 1, admin: 2, owner: 3 } as const
