import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { type OpenedProfile, personProvider } from './personProvider'

/** What somebody says about themselves. */
export function BioCell({ opened }: { opened: OpenedProfile }) {
  const bio = useWatch(personProvider(opened), ({ profile }) => profile?.bio)
  return <PreferenceRow title={localized(title)} subtitle={bio ?? localized(none)} />
}

const title = { zhCN: '个性签名', zhTW: '個性簽名', en: 'Bio' }
const none = { zhCN: '未设置', zhTW: '未設定', en: 'Not set' }
