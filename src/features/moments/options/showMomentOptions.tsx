import type { Container } from '@/core/container/Container'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Moment } from '@/domain/moments/Moment'
import { isLeaving } from '@/domain/moments/MomentState'
import { momentProvider } from '@/domain/moments/momentProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { hapticTick } from '@/platform/haptics'
import { type MobileAction, showActionSheet } from '@/shared/widgets/MobileActionSheet'
import BlockIcon from '~icons/ic/outline-block'
import DeleteIcon from '~icons/ic/outline-delete'
import FlagIcon from '~icons/ic/outline-flag'
import LockIcon from '~icons/ic/outline-lock'
import HideIcon from '~icons/ic/outline-visibility-off'
import { blockAuthor, blockMoment, deleteMoment, makePrivate, reportMoment } from './momentActions'
import { optionTexts as texts } from './optionTexts'

/** Offers what can be done with a moment. Answers whether it is gone from the feed now. */
export async function showMomentOptions(container: Container, moment: Moment): Promise<boolean> {
  if (isLeaving(container.read(momentProvider), moment)) return false
  hapticTick('medium')
  const { user } = container.read(authServiceProvider)
  const isGone = await showActionSheet({
    title: localized(texts.title),
    actions:
      user?.id === moment.userId ? ownActions(container, moment) : othersActions(container, moment),
  })
  return isGone === true
}

type Actions = readonly MobileAction<Promise<boolean>>[]

function ownActions(container: Container, moment: Moment): Actions {
  const hide = {
    icon: <LockIcon />,
    label: localized(texts.setPrivate),
    onTap: () => makePrivate(container, moment),
  }
  return [
    ...(moment.visibility === 'private' ? [] : [hide]),
    {
      icon: <DeleteIcon />,
      label: text('delete'),
      destructive: true,
      onTap: () => deleteMoment(container, moment),
    },
  ]
}

const othersActions = (container: Container, moment: Moment): Actions => [
  {
    icon: <HideIcon />,
    label: localized(texts.blockMoment),
    onTap: () => blockMoment(container, moment),
  },
  {
    icon: <BlockIcon />,
    label: localized(texts.blockAuthor),
    onTap: () => blockAuthor(container, moment),
  },
  {
    icon: <FlagIcon />,
    label: localized(texts.report),
    onTap: () => reportMoment(container, moment),
  },
]
