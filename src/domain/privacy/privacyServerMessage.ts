import { localizeServerMessage } from '@/domain/api/localizeServerMessage'

/** What the server says of a change that it does not accept, for the user. */
export const privacyServerMessage = (message: string): string =>
  localizeServerMessage(message, {
    zhCN: '操作失败，请重试',
    zhTW: '操作失敗，請重試',
    en: 'Operation failed. Please try again.',
  })
