import { expect, test } from 'vitest'
import { makerSite } from '@/core/constants/hosts'
import { compareAppVersionOrder } from './compareAppVersionOrder'
import { normalizeAndroidStoreDistributionUrl } from './normalizeAndroidStoreDistributionUrl'

test.each([
  ['1.2', '1.2.0', 0],
  ['1.10.0', '1.9.9', 1],
  ['2.0.0+5', '1.0.0+7', -1],
  ['2.0.0', '1.0.0+7', 1],
  ['1.0.0+7', '1.0.0', 1],
  ['', '0', 0],
  ['release 1.2.3-beta4', '1.2.3.4', 0],
])('version %s against %s', (left, right, order) => {
  expect(compareAppVersionOrder(left, right)).toBe(order)
  expect(compareAppVersionOrder(right, left)).toBe(0 - order)
})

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
