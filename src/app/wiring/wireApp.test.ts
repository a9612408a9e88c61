import { expect, test, vi } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { wireApp } from './wireApp'

test('a step that fails is named in the log and stops no other', () => {
  const log = vi.spyOn(console, 'debug').mockImplementation(() => {})
  const done: string[] = []
  const unwire = wireApp(createContainer(), {
    _first: () => () => done.push('first undone'),
    _second: () => {
      throw new Error('broken')
    },
    _third: () => void done.push('third'),
  })
  unwire()
  expect(done).toEqual(['third', 'first undone'])
  expect(log).toHaveBeenCalledWith('[App] _second error:', expect.any(Error))
  log.mockRestore()
})
