import { expect, test } from 'vitest'
import { makerSite } from '@/core/constants/hosts'
import { normalizeAndroidStoreDistributionUrl } from './normalizeAndroidStoreDistributionUrl'

const id = 'id=com.muv.brindo'
test.each([
  [`market://details?${id}`, true],
  ['market://details?id=com.other', false],
  [`market://search?${id}`, false],
  [`store://appgallery.huawei.com/app/detail?${id}`, true],
  [`store://appgallery.huawei.com/app?${id}`, false],
  [`play.google.com/store/apps/details?${id}`, true],
  ['https://play.google.com/store/apps/details', false],
  [`http://play.google.com/store/apps/details?${id}`, false],
  [`https://play.google.com:8443/store/apps/details?${id}`, false],
  [`https://me@play.google.com/store/apps/details?${id}`, false],
  ['https://appgallery.huawei.com/any?where=1', true],
  [`${makerSite}/brindo.apk?v=2`, true],
  [`${makerSite}/brindo.apk?x=2`, false],
  [`${makerSite}/other.apk`, false],
  [`https://elsewhere.example/brindo.apk?${id}`, false],
  ['', false],
])('an update page at %s', (address, isAllowed) => {
  expect(normalizeAndroidStoreDistributionUrl(address) !== undefined).toBe(isAllowed)
})

test('a link reads the same to whoever opens it', () => {
  const doubtful = 'https://appgallery.huawei.com\\@elsewhere.example/'
  expect(normalizeAndroidStoreDistributionUrl(doubtful)).toBe(
    'https://appgallery.huawei.com/@elsewhere.example/',
  )
})
