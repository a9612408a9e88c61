import { useState } from 'react'
import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import type { GetuiDiagnostics } from '@/domain/alerts/pushes/GetuiDiagnostics'
import { pushNotificationServiceProvider } from '@/domain/alerts/pushes/pushNotificationServiceProvider'
import { useOpenCheck } from '@/shared/router/page'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
import { askGetuiConsent } from './GetuiConsent'
import { getuiDiagnosticsProvider } from './getuiDiagnosticsProvider'
import { getuiText } from './getuiText'

interface Props {
  account: string
  diagnostics: GetuiDiagnostics
}

/** Getui may share its connection with other apps, once it may know which there are. */
export function LinkMergeRow({ account, diagnostics }: Props) {
  useLanguage()
  const { getui } = useContainer().read(pushNotificationServiceProvider)
  const phone = useNotifier(getuiDiagnosticsProvider(account))
  const isOpen = useOpenCheck()
  const [isBusy, setBusy] = useState(false)
  const change = async (isOn: boolean) => {
    if (isOn && !(await askGetuiConsent(question))) return
    setBusy(true)
    const isApplied = await getui.setLinkMerge(account, isOn).catch(() => false)
    await phone.read()
    setBusy(false)
    if (!isApplied && isOpen()) AppSnackBar.show(getuiText(texts.failed))
  }
  const { mergeEnabled, mergeError } = diagnostics
  return (
    <SwitchRow
      title={getuiText(texts.title)}
      subtitle={getuiText(stateOf(diagnostics))}
      on={mergeEnabled || mergeError}
      disabled={isBusy}
      onChange={(isOn) => void change(isOn)}
    />
  )
}

function stateOf({ mergeEnabled, mergeApplied, mergeError }: GetuiDiagnostics) {
  if (mergeError) return texts.unconfirmed
  if (!mergeEnabled) return texts.needsConsent
  return mergeApplied ? texts.applied : texts.waiting
}

const question = {
  title: { zh: '允许个推合并连接？', en: 'Allow Getui link sharing?' },
  body: {
    zh: '开启后，第三方个推 SDK 将采集并向个推提供本机应用列表信息，用于识别可共享的推送连接及关联启动，尝试改善离线提醒。不能保证锁屏送达。\n\n拒绝不影响聊天和基础推送。可随时在此关闭，停止后续授权。',
    en: 'Getui SDK will collect and share installed app list information with Getui to identify shared push connections and enable associated startup. Lock-screen delivery is not guaranteed. Declining does not affect chat or basic push. You can withdraw here at any time.',
  },
  decline: { zh: '不开启', en: 'Not now' },
  agree: { zh: '同意并开启', en: 'Allow and enable' },
}

const texts = {
  title: { zh: '链路合并与关联启动（实验）', en: 'Shared push links (trial)' },
  unconfirmed: { zh: '设置未确认，请关闭重试。', en: 'Unconfirmed. Retry turning off.' },
  applied: {
    zh: 'SDK 已接受设置，实际共享连接未确认。',
    en: 'SDK accepted. Actual sharing unconfirmed.',
  },
  waiting: { zh: '等待 SDK 确认', en: 'Awaiting SDK confirmation' },
  needsConsent: { zh: '需单独授权个推采集应用列表。', en: 'Requires separate app list consent.' },
  failed: {
    zh: '个推未确认设置，请核对状态后重试。',
    en: 'Setting not confirmed. Check status and retry.',
  },
}
