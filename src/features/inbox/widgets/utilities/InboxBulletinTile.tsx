import MegaphoneIcon from '~icons/ic/round-campaign'
import { useLanguage } from '../../../../core/i18n/languageProvider'
import { localized } from '../../../../core/i18n/localized'
import { lazyView } from '../../../../core/router/lazyView'
import { rootNavigator } from '../../../../core/router/StackNavigator'
import type { BulletinInbox } from '../../../bulletins/models/BulletinInbox'
import { bulletinsTitle, noBulletins } from '../../../bulletins/utils/bulletinTexts'
import { InboxUtilityTile } from './InboxUtilityTile'

const BulletinsPage = lazyView(
  async () => (await import('../../../bulletins/pages/BulletinsPage')).BulletinsPage,
)

/** Leads to what the service tells its users. */
export function InboxBulletinTile({ inbox }: { inbox: BulletinInbox }) {
  useLanguage()
  const [newest] = inbox.items
  return (
    <InboxUtilityTile
      row="bulletin"
      icon={<MegaphoneIcon />}
      title={localized(bulletinsTitle)}
      subtitle={newest?.title ?? localized(noBulletins)}
      time={newest?.createdAt}
      unreadCount={inbox.unread}
      alwaysPinned={inbox.pinFirst}
      onTap={() => void rootNavigator.push(<BulletinsPage />)}
    />
  )
}
