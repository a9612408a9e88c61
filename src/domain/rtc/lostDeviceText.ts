import { localized } from '@/core/i18n/localized'
import type { RtcDevice } from '@/platform/rtc/RtcDriver'

export const lostDeviceText = (device: RtcDevice): string => localized(texts[device])

const texts = {
  microphone: {
    zhCN: '麦克风已断开，对方听不到你',
    zhTW: '麥克風已斷開，對方聽不到你',
    en: 'The microphone was disconnected. You cannot be heard.',
  },
  camera: {
    zhCN: '摄像头已断开',
    zhTW: '攝像頭已斷開',
    en: 'The camera was disconnected.',
  },
}
