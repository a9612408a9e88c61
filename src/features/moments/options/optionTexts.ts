import type { Texts } from '@/core/i18n/localized'

export const optionTexts = {
  title: { zhCN: '动态操作', zhTW: '動態操作', en: 'Moment options' },
  setPrivate: { zhCN: '设为私密', zhTW: '設為私密', en: 'Set Private' },
  isPrivate: { zhCN: '已设为私密', zhTW: '已設為私密', en: 'Set to private' },
  deleteTitle: { zhCN: '确认删除', zhTW: '確認刪除', en: 'Delete Moment' },
  deleteQuestion: {
    zhCN: '删除后将无法恢复，确定要删除这条动态吗？',
    zhTW: '刪除後將無法恢復，確定要刪除此動態嗎？',
    en: 'This cannot be undone. Delete this moment?',
  },
  isDeleted: { zhCN: '动态已删除', zhTW: '動態已刪除', en: 'Moment deleted' },
  blockMoment: { zhCN: '屏蔽此动态', zhTW: '封鎖此動態', en: 'Block This Moment' },
  blockMomentTitle: { zhCN: '屏蔽动态', zhTW: '封鎖動態', en: 'Block Moment' },
  blockMomentQuestion: {
    zhCN: '屏蔽后将不再看到此动态，确定要屏蔽吗？',
    zhTW: '封鎖後將不再看到此動態，確定要封鎖嗎？',
    en: 'You will no longer see this moment. Block it?',
  },
  blockAuthor: { zhCN: '屏蔽此人动态', zhTW: '封鎖此人的動態', en: "Block This User's Moments" },
  blockAuthorQuestion: {
    zhCN: '屏蔽后将不再看到 {name} 的所有动态，确定要屏蔽吗？',
    zhTW: '封鎖後將不再看到 {name} 的所有動態，確定要封鎖嗎？',
    en: 'You will no longer see any moments from {name}. Block this user?',
  },
  block: { zhCN: '屏蔽', zhTW: '封鎖', en: 'Block' },
  momentBlocked: { zhCN: '已屏蔽此动态', zhTW: '已封鎖此動態', en: 'Blocked this moment' },
  authorBlocked: {
    zhCN: '已屏蔽 {name} 的动态',
    zhTW: '已封鎖 {name} 的動態',
    en: "Blocked {name}'s moments",
  },
  report: { zhCN: '举报', zhTW: '檢舉', en: 'Report' },
  reportTitle: { zhCN: '举报动态', zhTW: '檢舉動態', en: 'Report Moment' },
  isReported: {
    zhCN: '举报成功，我们会尽快处理',
    zhTW: '檢舉成功，我們會盡快處理',
    en: 'Report submitted. We will review it soon.',
  },
} satisfies Record<string, Texts>
