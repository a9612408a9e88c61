/** The kind of a conversation, for the whole client. */
export type ChatType = 'private' | 'group' | 'channel'

/** How the server numbers the kinds. */
export const chatTypeCodes: Readonly<Record<ChatType, number>> = {
  private: 1,
  group: 2,
  channel: 3,
}

/** An unknown number, or none, means a private conversation. */
export function chatTypeFromCode(code: number | undefined): ChatType {
  if (code === chatTypeCodes.group) return 'group'
  return code === chatTypeCodes.channel ? 'channel' : 'private'
}

/** The kind as a location writes it; an unknown one means a private conversation. */
export function chatTypeFromName(name: string | undefined): ChatType {
  return name === 'group' || name === 'channel' ? name : 'private'
}
