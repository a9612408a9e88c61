import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import { Guard } from '@/core/utils/Guard'
import type { Moment } from '@/domain/moments/Moment'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { useTopCheck } from '@/shared/router/page'
import { Spinner } from '@/shared/widgets/Spinner'
import ShareIcon from '~icons/ic/outline-share'
import { ActionButton } from './ActionButton'
import { shareMoment } from './shareMoment'

interface Props {
  moment: Moment
  hasLabel?: boolean
}

/** Only for what everybody may see. */
export function ShareButton({ moment, hasLabel }: Props) {
  const container = useContainer()
  const isOnTop = useTopCheck()
  const [isSharing, setIsSharing] = useState(false)
  if (moment.visibility !== 'public' || moment.status !== 1) return null
  const share = async () => {
    if (isSharing) return
    setIsSharing(true)
    const account = container.read(accountProvider)
    const guard = new Guard(() => isOnTop() && container.read(accountProvider) === account)
    await shareMoment(container, moment, guard)
    setIsSharing(false)
  }
  return (
    <ActionButton
      icon={isSharing ? <Spinner size={16} /> : <ShareIcon />}
      label={text('share')}
      shown={hasLabel ? text('share') : ''}
      aria-busy={isSharing}
      onClick={() => void share()}
    />
  )
}
