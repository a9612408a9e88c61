/** Others know them by their position: add new ones at the end. */
export const profileBackgrounds: readonly (readonly [string, string])[] = [
  ['#5b9ee1', '#2575bc'],
  ['#43c6ac', '#1d976c'],
  ['#ffb347', '#ff8008'],
  ['#ff6b6b', '#ee0979'],
  ['#a18cd1', '#6a3093'],
  ['#4ecdc4', '#009688'],
  ['#ff9a9e', '#fecfef'],
  ['#8e9aaf', '#5c6b7a'],
]
