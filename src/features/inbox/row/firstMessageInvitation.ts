/** Stands where the last message would, when nobody has written yet. */
export const firstMessageInvitation = {
  zhCN: '快来发送第一条消息吧～',
  zhTW: '快來傳送第一條訊息吧～',
  en: 'Send the first message',
}
