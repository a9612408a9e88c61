import { animalHeads } from './animalHeads.mjs'
import { animals } from './animals.mjs'
import { faces } from './faces.mjs'
import { gestures } from './gestures.mjs'
import { symbols } from './symbols.mjs'
import { activities, food, nature } from './things.mjs'

/** All moving emoji by the names of their files. */
export const drawings = {
  ...faces,
  ...animalHeads,
  ...animals,
  ...nature,
  ...food,
  ...activities,
  ...gestures,
  ...symbols,
}
