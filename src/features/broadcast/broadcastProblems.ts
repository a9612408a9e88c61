import type { Texts } from '@/core/i18n/localized'

export const broadcastProblems = {
  notChosen: { zhCN: '无法选择文件', zhTW: '無法選擇檔案', en: 'Could not select file' },
  unfit: {
    zhCN: '文件为空或超过 {limit} MB',
    zhTW: '檔案為空或超過 {limit} MB',
    en: 'Empty file or exceeds {limit} MB',
  },
  notUploaded: {
    zhCN: '上传失败，请检查文件和网络后重试',
    zhTW: '上傳失敗，請檢查檔案和網路後重試',
    en: 'Upload failed. Check file and network.',
  },
  notSaved: {
    zhCN: '任务保存失败，已暂停',
    zhTW: '任務儲存失敗，已暫停',
    en: 'Could not save progress. Paused.',
  },
  notConnected: {
    zhCN: '网络已断开，已暂停。已勾选的好友尚未收到',
    zhTW: '網路已中斷，已暫停。已勾選的好友尚未收到',
    en: 'No connection. Paused: whoever is ticked has not got it yet.',
  },
  stillUnknown: {
    zhCN: '仍有未确认记录，未重新发送，请核对私聊',
    zhTW: '仍有未確認記錄，未重新傳送，請核對私聊',
    en: 'Some results are still unknown. Nothing was resent. Check your chats.',
  },
  notChecked: {
    zhCN: '核对失败，请重试',
    zhTW: '核對失敗，請重試',
    en: 'Could not check. Try again.',
  },
  notDismissed: { zhCN: '清除任务失败', zhTW: '清除任務失敗', en: 'Could not dismiss batch' },
  notRestored: {
    zhCN: '无法读取上次群发，请核对聊天记录',
    zhTW: '無法讀取上次群發，請核對聊天記錄',
    en: 'Cannot restore broadcast. Check your chat history.',
  },
} satisfies Record<string, Texts>
