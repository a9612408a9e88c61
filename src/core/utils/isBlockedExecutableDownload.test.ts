import { expect, test } from 'vitest'
import { isBlockedExecutableDownload } from './isBlockedExecutableDownload'

test.each([
  [{ filename: 'Game.APK. ' }, true],
  [{ filename: 'game%252Eapk' }, true],
  [{ filename: 'C:\\files\\game.apk;v=1' }, true],
  [{ filename: 'game#1.apk' }, true],
  [{ filename: 'game?.apk' }, true],
  [{ filename: 'a;b.apk' }, true],
  [{ filename: 'game.apk/readme.txt' }, false],
  [{ filename: '100%5' }, false],
  [{ uri: new URL('https://example.org/get?File=game.apk') }, true],
  [{ uri: new URL('https://example.org/get?note=game.apk') }, false],
  [{ contentType: 'Application/VND.android.package-archive; charset=x' }, true],
])('%o is an Android package: %s', (download, expected) => {
  expect(isBlockedExecutableDownload(download)).toBe(expected)
})
