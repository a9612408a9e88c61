/** What the dialogs about meetings share. */
export const meetingTexts = {
  later: { zhCN: '稍后', zhTW: '稍後', en: 'Later' },
  member: { zhCN: '成员', zhTW: '成員', en: 'Member' },
}
