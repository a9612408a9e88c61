export type SavedKind = 'photo' | 'video'

export const savingTexts = {
  photo: {
    label: { zhCN: '保存图片', zhTW: '儲存圖片', en: 'Save image' },
    saved: { zhCN: '已保存到相册', zhTW: '已儲存到相簿', en: 'Saved to album' },
    refused: {
      zhCN: '需要相册权限才能保存图片',
      zhTW: '需要相簿權限才能儲存圖片',
      en: 'Photo library permission is required to save images',
    },
    failed: {
      zhCN: '保存失败，请重试',
      zhTW: '儲存失敗，請重試',
      en: 'Save failed. Please try again.',
    },
  },
  video: {
    label: { zhCN: '保存视频', zhTW: '儲存影片', en: 'Save video' },
    saved: { zhCN: '视频已保存到相册', zhTW: '影片已儲存到相簿', en: 'Video saved to album' },
    refused: {
      zhCN: '需要相册权限才能保存视频',
      zhTW: '需要相簿權限才能儲存影片',
      en: 'Photo library permission is required to save videos',
    },
    failed: {
      zhCN: '保存失败，请重启应用后重试',
      zhTW: '儲存失敗，請重新啟動應用後再試',
      en: 'Save failed. Restart the app and try again.',
    },
  },
}
