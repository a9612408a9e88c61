const reserved = /^(?:con|prn|aux|nul|com[1-9]|lpt[1-9])(?:\.|$)/i
const forbidden = /[\\/:*?"<>|\p{Cc}]|[. ]$/u

/** Whether every system can keep a file under this name. */
export const validAssistantName = (name: string): boolean =>
  name.trim() !== '' && !forbidden.test(name) && !reserved.test(name)
