import { mapPictures, mapSite } from '@/core/constants/hosts'

export interface Place {
  readonly latitude: number
  readonly longitude: number
}

/** 10 cm are exact enough. */
const DIGITS = 6

const numbersOf = ({ latitude, longitude }: Place) =>
  [latitude, longitude].map((degrees) => degrees.toFixed(DIGITS))

export const placeText = (place: Place): string => numbersOf(place).join(', ')

export function mapPicture(place: Place): string {
  const center = numbersOf(place).join()
  const size = 'zoom=15&size=800x360&maptype=mapnik'
  return `${mapPictures}/staticmap.php?center=${center}&${size}&markers=${center},red-pushpin`
}

export const mapPage = (place: Place): string => `${mapSite}/?q=${numbersOf(place).join()}`
