import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { desktopLoginProvider, type WaitingDesktop } from '@/domain/devices/desktopLoginProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import ConfirmedIcon from '~icons/ic/round-check-circle'
import ComputerIcon from '~icons/ic/round-computer'
import OtherIcon from '~icons/ic/round-devices-other'
import ErrorIcon from '~icons/ic/round-error-outline'
import CodeIcon from '~icons/ic/round-qr-code-2'
import styles from './DeviceLoginConfirmPage.module.css'

/** Lets a computer in whose code was scanned. Closes with true then. */
export function DeviceLoginConfirmPage({ ticket }: { ticket: string }) {
  useLanguage()
  return (
    <PreferenceSurface title={localized(texts.confirm)}>
      <Login ticket={ticket} />
    </PreferenceSurface>
  )
}

function Login({ ticket }: { ticket: string }) {
  useLanguage()
  const close = useClose<boolean>()
  const login = useNotifier(desktopLoginProvider(ticket))
  const { desktop, error, isConfirming } = useWatch(desktopLoginProvider(ticket))
  if (error) {
    return (
      <Message icon={<ErrorIcon />} message={error} isError>
        <Button onClick={() => void login.load()}>{text('retry')}</Button>
      </Message>
    )
  }
  if (!desktop) return <LoadingState />
  if (desktop.status === 'expired') {
    return (
      <Message icon={<CodeIcon />} message={localized(texts.expired)}>
        <Button look="outlined" onClick={() => close(false)}>
          {text('back')}
        </Button>
      </Message>
    )
  }
  if (desktop.status === 'confirmed') {
    return (
      <Message icon={<ConfirmedIcon />} message={localized(texts.confirmed)}>
        <Button look="outlined" onClick={() => close(false)}>
          {text('close')}
        </Button>
      </Message>
    )
  }
  const letIn = async () => {
    if (await login.confirm()) close(true)
  }
  return (
    <>
      <div className={styles.question}>
        <MobileStatusView
          icon={typeTexts[desktop.type] ? <ComputerIcon /> : <OtherIcon />}
          title={localized(texts.question)}
          message={localized(texts.explanation)}
        />
      </div>
      <Facts desktop={desktop} />
      <div className={styles.answers}>
        <Button look="outlined" disabled={isConfirming} onClick={() => close(false)}>
          {text('cancel')}
        </Button>
        <Button busy={isConfirming} onClick={() => void letIn()}>
          {localized(texts.confirm)}
        </Button>
      </div>
    </>
  )
}

interface MessageProps {
  icon: ReactNode
  message: string
  isError?: boolean
  children: ReactNode
}

function Message({ icon, message, isError, children }: MessageProps) {
  return <MobileStatusView icon={icon} message={message} action={children} error={isError} />
}

function Facts({ desktop: { name, type, ip } }: { desktop: WaitingDesktop }) {
  const typeText = localized(typeTexts[type] ?? otherType)
  return (
    <PreferenceGroup inset>
      <PreferenceRow title={localized(texts.name)} value={name || typeText} />
      <PreferenceRow title={localized(texts.type)} value={typeText} />
      {ip && <PreferenceRow title={localized(texts.ip)} value={ip} />}
    </PreferenceGroup>
  )
}

const texts = {
  confirm: { zhCN: '确认登录', zhTW: '確認登入', en: 'Confirm Login' },
  expired: {
    zhCN: '该二维码已过期，请在桌面端刷新后重新扫描',
    zhTW: '此 QR Code 已過期，請在桌面端重新整理後再掃描',
    en: 'This QR code has expired. Refresh it on desktop and scan again.',
  },
  confirmed: {
    zhCN: '这台设备已经确认登录',
    zhTW: '這台裝置已確認登入',
    en: 'This device has already been confirmed',
  },
  question: {
    zhCN: '确认登录这台设备？',
    zhTW: '確認登入這台裝置？',
    en: 'Confirm login for this device?',
  },
  explanation: {
    zhCN: '请确认这是你本人正在操作的桌面设备',
    zhTW: '請確認這是你本人正在操作的桌面裝置',
    en: 'Please confirm that this is the desktop device you are currently using',
  },
  name: { zhCN: '设备名称', zhTW: '裝置名稱', en: 'Device Name' },
  type: { zhCN: '设备类型', zhTW: '裝置類型', en: 'Device Type' },
  ip: { zhCN: '设备 IP', zhTW: '裝置 IP', en: 'Device IP' },
} satisfies Record<string, Texts>

const typeTexts: Readonly<Record<string, Texts | undefined>> = {
  windows: { zhCN: 'Windows 设备', zhTW: 'Windows 裝置', en: 'Windows Device' },
  macos: { zhCN: 'Mac 设备', zhTW: 'Mac 裝置', en: 'Mac Device' },
  linux: { zhCN: 'Linux 设备', zhTW: 'Linux 裝置', en: 'Linux Device' },
}
const otherType = { zhCN: '桌面设备', zhTW: '桌面裝置', en: 'Desktop Device' }
