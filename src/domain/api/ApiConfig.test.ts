import { expect, test } from 'vitest'
import { apiOrigin } from '@/core/constants/hosts'
import { ApiConfig } from './ApiConfig'

const own = `${apiOrigin}/uploads/a.png`

test.each([
  [undefined, ''],
  ['  ', ''],
  ['NULL', ''],
  ['/', ''],
  ['#', ''],
  ['http://localhost:9000/?w=1', ''],
  ['/uploads/a.png', own],
  ['uploads/a.png', own],
  ['\\uploads\\a.png', own],
  ['//cdn.example/a.png', 'https://cdn.example/a.png'],
  ['http://localhost:9000/a.png?w=1#top', `${apiOrigin}/a.png?w=1`],
  ['http://192.168.1.5/uploads/a.png', own],
  ['http://172.20.0.3:80/uploads/a.png', own],
  ['http://172.32.0.3/uploads/a.png', 'http://172.32.0.3/uploads/a.png'],
  ['http://192.168.1.5/other/a.png', 'http://192.168.1.5/other/a.png'],
  ['https://cdn.example/uploads/a.png', 'https://cdn.example/uploads/a.png'],
  ['https://', 'https://'],
])('%s is loaded from "%s"', (reference, address) => {
  expect(ApiConfig.getMediaUrl(reference)).toBe(address)
})
