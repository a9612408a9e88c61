import { expect, test } from 'vitest'
import { activeDesktopIds } from './activeDesktopIds'

const device = (id: string, type: string, more = {}) => ({
  device_id: id,
  device_type: type,
  has_active_session: true,
  ...more,
})

test('counts other computers with a session, each once', () => {
  const devices = [
    device('a', 'Windows'),
    device(' a ', 'windows'),
    device('b', 'PC'),
    device('c', 'android'),
    device('d', 'linux', { is_current: true }),
    device('e', 'web', { has_active_session: false }),
    device('', 'mac'),
  ]
  expect([...activeDesktopIds(devices)]).toEqual(['a', 'b'])
})
