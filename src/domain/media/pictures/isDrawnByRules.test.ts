import { expect, test } from 'vitest'
import { apiOrigin } from '@/core/constants/hosts'
import { isDrawingByName } from './isDrawnByRules'

test.each([
  ['/uploads/avatars/a.svg', true],
  ['//uploads/avatars/a.SVGZ', true],
  ['/uploads%2Favatars%2Fa%2Esvg', true],
  ['/uploads/avatars/a.svg.png', false],
  ['/icon.svg', false],
])('%s names a drawing that somebody has uploaded: %s', (path, isDrawing) => {
  expect(isDrawingByName(apiOrigin + path)).toBe(isDrawing)
})
