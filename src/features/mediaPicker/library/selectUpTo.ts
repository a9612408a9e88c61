export const selectUpTo = {
  zhCN: '最多选择 {count} 个',
  zhTW: '最多選擇 {count} 個',
  en: 'You can select up to {count}',
}
