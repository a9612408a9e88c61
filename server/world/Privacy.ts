/**
 * Names the audiences a setting can be open to, and the choices that hold until a user makes
 * others.
 */
export const audiences = ['所有人', '联系人', '无']

/** What a user has decided about strangers. */
export interface Privacy {
  lastSeenVisibility: string
  phoneVisibility: string
  allowPhoneSearch: boolean
  allowShortIdSearch: boolean
}

export const defaultPrivacy: Privacy = {
  lastSeenVisibility: '所有人',
  phoneVisibility: '联系人',
  allowPhoneSearch: true,
  allowShortIdSearch: true,
}
