import type { ReactNode } from 'react'
import { localized, type Texts } from '@/core/i18n/localized'
import type { DeviceInfo } from '@/domain/devices/DeviceInfo'
import ComputerIcon from '~icons/ic/round-computer'
import OtherIcon from '~icons/ic/round-devices'
import WebIcon from '~icons/ic/round-language'
import AndroidIcon from '~icons/ic/round-phone-android'
import PhoneIcon from '~icons/ic/round-phone-iphone'

interface DeviceType {
  readonly name: string | Texts
  readonly icon: ReactNode
}

const types: Readonly<Record<string, DeviceType | undefined>> = {
  ios: { name: 'iPhone', icon: <PhoneIcon /> },
  android: { name: 'Android', icon: <AndroidIcon /> },
  windows: { name: 'Windows', icon: <ComputerIcon /> },
  macos: { name: 'macOS', icon: <ComputerIcon /> },
  linux: { name: 'Linux', icon: <ComputerIcon /> },
  web: { name: { zhCN: '网页版', zhTW: '網頁版', en: 'Web' }, icon: <WebIcon /> },
  desktop: { name: { zhCN: '桌面版', zhTW: '桌面版', en: 'Desktop' }, icon: <ComputerIcon /> },
}

const unknown: DeviceType = {
  name: { zhCN: '未知设备', zhTW: '未知裝置', en: 'Unknown Device' },
  icon: <OtherIcon />,
}

export const deviceIcon = ({ deviceType }: DeviceInfo) => (types[deviceType] ?? unknown).icon

export function deviceLabel({ deviceName, deviceType }: DeviceInfo): string {
  const { name } = types[deviceType] ?? unknown
  return deviceName || (typeof name === 'string' ? name : localized(name))
}
