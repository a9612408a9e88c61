import MapIcon from '~icons/ic/round-map'
import PlaceIcon from '~icons/ic/round-place'
import { MediaImage } from '../media/MediaImage'
import { mapPicture, type Place, placeText } from './maps'
import styles from './PlaceMap.module.css'

interface Props {
  place: Place
  /** Stands in its corner. */
  label: string
  /** Says how large it is. */
  className: string | undefined
}

/** A small map of a place; its coordinates when there is none. */
export function PlaceMap({ place, label, className }: Props) {
  return (
    <span className={`${styles.map} ${className}`}>
      <MediaImage
        source={mapPicture(place)}
        cache={false}
        failure={
          <span className={styles.missing}>
            <MapIcon />
            {placeText(place)}
          </span>
        }
      />
      <span className={styles.pill}>
        <PlaceIcon />
        {label}
      </span>
    </span>
  )
}
