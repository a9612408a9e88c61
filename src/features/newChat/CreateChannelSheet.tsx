import { type ReactNode, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import { useGrowth } from '@/shared/utils/useGrowth'
import { DraftAvatarButton } from '@/shared/widgets/avatar/DraftAvatarButton'
import { IconButton } from '@/shared/widgets/IconButton'
import { RoundTick } from '@/shared/widgets/RoundTick'
import { TextField } from '@/shared/widgets/TextField'
import ChevronIcon from '~icons/ic/round-arrow-back-ios-new'
import LockIcon from '~icons/ic/round-lock'
import GlobeIcon from '~icons/ic/round-public'
import { BarButton } from './BarButton'
import styles from './CreateChannelSheet.module.css'
import { newChannelProvider } from './newChannelProvider'
import { useOpenCreatedConversation } from './useOpenCreatedConversation'

export function CreateChannelSheet() {
  useLanguage()
  const close = useClose()
  const openConversation = useOpenCreatedConversation()
  const channel = useNotifier(newChannelProvider)
  const { name, description, photo, isPublic, isCreating } = useWatch(newChannelProvider)
  const descriptionField = useRef<HTMLTextAreaElement>(null)
  useGrowth(descriptionField, description)
  const cropTitle = text('crop_channel_avatar')

  const create = async () => {
    const chat = await channel.create()
    if (chat) await openConversation(chat, 'channel')
  }
  return (
    <div className={styles.sheet} onTouchMove={closeKeyboard}>
      <header className={styles.bar}>
        <IconButton icon={<ChevronIcon />} label={text('cancel')} onClick={() => close()} />
        <h2 className={styles.title}>{text('create_channel')}</h2>
        <BarButton busy={isCreating} disabled={name.trim() === ''} onClick={() => void create()}>
          {text('create')}
        </BarButton>
      </header>
      <div className={styles.form} inert={isCreating}>
        <div className={styles.identity}>
          <DraftAvatarButton
            size={48}
            path={photo}
            label={cropTitle}
            onTap={() => void channel.avatar.pick(cropTitle)}
          />
          <TextField
            className={styles.name}
            value={name}
            onChange={(typed) => channel.edit({ name: typed })}
            placeholder={text('channel_name')}
            aria-label={text('channel_name')}
            enterKeyHint="next"
            onKeyDown={(event) => {
              if (event.key === 'Enter' && !isForInputMethod(event))
                descriptionField.current?.focus()
            }}
          />
        </div>
        <textarea
          ref={descriptionField}
          className={styles.description}
          rows={2}
          value={description}
          onChange={({ target }) => channel.edit({ description: target.value })}
          placeholder={text('channel_description_optional')}
          aria-label={text('channel_description_optional')}
        />
        <ChannelKind
          icon={<LockIcon />}
          title={text('private_channel')}
          subtitle={text('invite_only_subscribe')}
          selected={!isPublic}
          onSelect={() => channel.edit({ isPublic: false })}
        />
        <ChannelKind
          icon={<GlobeIcon />}
          title={text('public_channel')}
          subtitle={text('anyone_can_subscribe')}
          selected={isPublic}
          onSelect={() => channel.edit({ isPublic: true })}
        />
      </div>
    </div>
  )
}

interface KindProps {
  icon: ReactNode
  title: string
  subtitle: string
  selected: boolean
  onSelect: () => void
}

function ChannelKind({ icon, title, subtitle, selected, onSelect }: KindProps) {
  return (
    <label className={styles.kind}>
      <span className={styles.icon}>{icon}</span>
      <span className={styles.texts}>
        <span className={styles.kindTitle}>{title}</span>
        <span className={styles.subtitle}>{subtitle}</span>
      </span>
      <RoundTick type="radio" name="channelKind" checked={selected} onChange={onSelect} />
    </label>
  )
}
