/** The names of what can be done with a conversation. */
export const chatActionTexts = {
  pin: { zhCN: '置顶', zhTW: '置頂', en: 'Pin' },
  unpin: { zhCN: '取消置顶', zhTW: '取消置頂', en: 'Unpin' },
  mute: { zhCN: '静音', zhTW: '靜音', en: 'Mute' },
  unmute: { zhCN: '取消静音', zhTW: '取消靜音', en: 'Unmute' },
  delete: { zhCN: '删除', zhTW: '刪除', en: 'Delete' },
}
