import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Moment } from '@/domain/moments/Moment'
import type { MomentNotifier, Refusal } from '@/domain/moments/MomentNotifier'
import { momentProvider } from '@/domain/moments/momentProvider'
import { confirm } from '@/shared/widgets/DialogContent'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import FlagIcon from '~icons/ic/outline-flag'
import { optionTexts as texts } from './optionTexts'
import { reportReasons } from './reportReasons'

/** Each answers whether the moment has left the feed, and has told the user what came of it. */
type Action = (container: Container, moment: Moment) => Promise<boolean>

export const makePrivate: Action = async (container, { id }) => {
  const moments = container.notifier(momentProvider)
  return told(moments, await moments.setPrivate(id), texts.isPrivate)
}

export const deleteMoment: Action = async (container, { id }) => {
  const isAgreed = await confirm({
    title: localized(texts.deleteTitle),
    message: localized(texts.deleteQuestion),
    agree: text('delete'),
    destructive: true,
  })
  if (!isAgreed) return false
  const moments = container.notifier(momentProvider)
  return told(moments, await moments.deleteMoment(id), texts.isDeleted)
}

export const blockMoment: Action = async (container, { id }) => {
  const isAgreed = await confirm({
    title: localized(texts.blockMomentTitle),
    message: localized(texts.blockMomentQuestion),
    agree: localized(texts.block),
  })
  if (!isAgreed) return false
  const moments = container.notifier(momentProvider)
  return told(moments, await moments.blockMoment(id), texts.momentBlocked)
}

export const blockAuthor: Action = async (container, { userId, userName: name }) => {
  const isAgreed = await confirm({
    title: localized(texts.blockAuthor),
    message: fill(localized(texts.blockAuthorQuestion), { name }),
    agree: localized(texts.block),
  })
  if (!isAgreed) return false
  const moments = container.notifier(momentProvider)
  return told(moments, await moments.blockUser(userId), texts.authorBlocked, name)
}

/** Whoever reports a moment does not want to see it again. */
export const reportMoment: Action = async (container, { id }) => {
  const reason = await showActionSheet({
    title: localized(texts.reportTitle),
    actions: reportReasons.map((reason) => ({
      icon: <FlagIcon />,
      label: localized(reason),
      onTap: () => localized(reason),
    })),
  })
  if (!reason) return false
  const moments = container.notifier(momentProvider)
  const isTaken = told(moments, await moments.reportMoment(id, reason), texts.isReported)
  return isTaken && (await moments.blockMoment(id)) === undefined
}

function told(moments: MomentNotifier, refusal: Refusal, done: Texts, name = ''): boolean {
  // It is no business of the next account.
  if (!moments.mounted) return false
  AppSnackBar.show(refusal ?? fill(localized(done), { name }))
  return refusal === undefined
}
