import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { openOutside } from '@/platform/openOutside'
import { Excerpt } from '@/shared/widgets/Excerpt'
import { mapPage, placeText } from '@/shared/widgets/place/maps'
import { PlaceMap } from '@/shared/widgets/place/PlaceMap'
import PlaceIcon from '~icons/ic/round-place'
import { useMessageActions } from './BubbleScope'
import styles from './LocationBubble.module.css'
import type { BubbleProps } from './MessageBubble'
import { DeliveryStatus } from './parts/DeliveryStatus'
import { SentAt } from './parts/MessageFacts'

/** A place with its map; a tap opens it where one can find the way. */
export function LocationBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const isPicked = useMessageActions() === undefined
  const { latitude, longitude, locationTitle, address, content } = message
  const place =
    latitude === undefined || longitude === undefined ? undefined : { latitude, longitude }
  const coordinates = place && placeText(place)
  const details = address?.trim() || coordinates
  return (
    <button
      type="button"
      className={styles.bubble}
      disabled={isPicked || !place}
      onClick={() => place && void openOutside(mapPage(place))}
    >
      {place && (
        <PlaceMap
          className={styles.map}
          place={place}
          label={localized({ zhCN: '地图位置', zhTW: '地圖位置', en: 'Map location' })}
        />
      )}
      <span className={styles.title}>
        <PlaceIcon />
        <Excerpt
          className={styles.name}
          text={locationTitle?.trim() || content || text('location')}
        />
      </span>
      {details && <Excerpt className={styles.details} text={details} />}
      <span className={styles.facts}>
        <SentAt time={message.createdAt} />
        <DeliveryStatus message={message} />
      </span>
    </button>
  )
}
