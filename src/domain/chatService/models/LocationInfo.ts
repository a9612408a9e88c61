import type { Fields, JsonObject } from '@/core/utils/json'

export interface LocationInfo {
  readonly latitude: number
  readonly longitude: number
  readonly title?: string
  readonly address?: string
}

export const LocationInfo = {
  fromJson: (json: Fields): LocationInfo => ({
    latitude: degrees(json, 'latitude'),
    longitude: degrees(json, 'longitude'),
    title: json.anyText('title'),
    address: json.anyText('address'),
  }),

  toJson: ({ latitude, longitude, title, address }: LocationInfo): JsonObject => ({
    latitude,
    longitude,
    title: title || undefined,
    address: address || undefined,
  }),
}

/** A number, or the text of one. */
function degrees(json: Fields, key: string): number {
  const value = Number(json.anyText(key))
  return Number.isFinite(value) ? value : 0
}
