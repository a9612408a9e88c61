/** Also the name of the row in the inbox that leads to them. */
export const bulletinsTitle = { zhCN: '系统公告', zhTW: '系統公告', en: 'Announcements' }
export const noBulletins = { zhCN: '暂无公告', zhTW: '暫無公告', en: 'No announcements' }
