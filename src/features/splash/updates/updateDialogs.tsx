import type { ReactNode } from 'react'
import { fill, localized } from '@/core/i18n/localized'
import type { HotUpdatePatch } from '@/domain/updates/HotUpdatePatch'
import type { AppRelease } from '@/domain/updates/start/newerRelease'
import { openOutside } from '@/platform/openOutside'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { confirm, DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'
import InfoIcon from '~icons/ic/outline-info'
import UpdateIcon from '~icons/ic/outline-system-update'
import { updateTexts } from './updateTexts'

/** Answers whether the user goes to get the new version. */
export async function offerRelease(release: AppRelease): Promise<boolean> {
  const { message, currentVersion, targetVersion, url } = release
  const versions = [
    fill(localized(updateTexts.current), { version: currentVersion }),
    fill(localized(updateTexts.target), { version: targetVersion }),
  ]
  const isWanted = await confirm({
    icon: <UpdateIcon />,
    title: localized(updateTexts.newVersion),
    message: [message, '', ...versions].join('\n'),
    cancel: localized(updateTexts.later),
    agree: localized(updateTexts.update),
  })
  if (isWanted) await openRelease(url)
  return isWanted
}

/** Opens the page from which people get the new version. */
export async function openRelease(url: string): Promise<void> {
  const isOpen = await openOutside(url).catch(() => false)
  const { title, message } = isOpen ? updateTexts.opened : updateTexts.notOpened
  await tell(localized(title), localized(message))
}

export async function offerPatch(patch: HotUpdatePatch): Promise<boolean> {
  const { title, body } = patch.isMandatory ? updateTexts.mandatory : updateTexts.optional
  const version = patch.patchVersion.trim()
  const versionLine = version && `\n\n${fill(localized(updateTexts.patchVersion), { version })}`
  const words = patch.releaseNotes.trim() || patch.description.trim() || localized(body)
  const question = {
    icon: <UpdateIcon />,
    title: localized(title),
    message: words + versionLine,
    agree: localized(updateTexts.update),
  }
  if (!patch.isMandatory) return confirm({ ...question, cancel: localized(updateTexts.later) })
  await showDialog(<Notice {...question} />, { dismissible: false })
  return true
}

/** Settles when the user has read it. */
export function tell(title: string, message: string): Promise<void> {
  const agree = localized(updateTexts.understood)
  return showDialog<void>(<Notice icon={<InfoIcon />} {...{ title, message, agree }} />)
}

interface NoticeProps {
  icon: ReactNode
  title: string
  message: string
  /** The text of its only button. */
  agree: string
}

function Notice({ icon, title, message, agree }: NoticeProps) {
  const close = useClose()
  const button = (
    <Button look="text" onClick={() => close()}>
      {agree}
    </Button>
  )
  return (
    <DialogContent icon={icon} title={title} actions={button}>
      {message}
    </DialogContent>
  )
}
