import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { BulletinBody } from '@/features/bulletins/BulletinBody'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import MegaphoneIcon from '~icons/ic/round-campaign'

interface Props {
  title: string | undefined
  content: string
  images: readonly string[]
  link: URL | undefined
}

export function AnnouncementDialog({ title, ...body }: Props) {
  useLanguage()
  const close = useClose()
  const name = useWatch(systemSettingsProvider, ({ value }) => value?.displayName)
  return (
    <DialogContent
      icon={<MegaphoneIcon />}
      title={title ?? `${name ?? defaultAppDisplayName} ${localized(announcement)}`}
      actions={
        <Button look="text" onClick={() => close()}>
          {localized(gotIt)}
        </Button>
      }
    >
      <BulletinBody {...body} />
    </DialogContent>
  )
}

const announcement = { zhCN: '系统公告', zhTW: '系統公告', en: 'Announcement' }
const gotIt = { zhCN: '我知道了', zhTW: '我知道了', en: 'Got it' }
