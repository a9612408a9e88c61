import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useOpenCheck } from '@/shared/router/page'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { storageInfoProvider } from './storageInfoProvider'

interface Clearing {
  title: string
  message: string
  /** Answers false when something is left. */
  clear: () => Promise<boolean>
  done: string
}

/** Makes room on the device, after asking. */
export function useClearing({ title, message, clear, done }: Clearing) {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [isRunning, setRunning] = useState(false)
  const ask = async () => {
    const question = { title, message, confirmLabel: text('clear'), destructive: true }
    if (isRunning || !(await confirmSetting(question))) return
    setRunning(true)
    const isDone = await clear()
    container.invalidate(storageInfoProvider)
    setRunning(false)
    if (isOpen()) AppSnackBar.show(isDone ? done : localized(failed))
  }
  return { isRunning, ask: () => void ask() }
}

const failed = {
  zhCN: '清除失败，请重试',
  zhTW: '清除失敗，請重試',
  en: 'Clear failed. Please try again.',
}
