/** Under which the device remembers what an account has picked lately. */
export const recentEmojisKey = (account: string) => `recent_emojis:${account}`
