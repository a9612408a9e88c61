import { expect, test } from 'vitest'
import { soundsLike } from './soundsLike'

test.each([
  ['张三', ['zhangsan', 'zs', 'san']],
  ['重庆旅行', ['chongqing', 'cqlx']],
  ['曾小姐', ['zengxiaojie', 'zxj']],
  ['Anna 王', ['wang', 'annawang']],
  ['女儿和吕布', ['nver', 'lvbu']],
])('%s is found by %j', (name, typed) => {
  expect(typed.filter((words) => !soundsLike(name, words))).toEqual([])
  expect(soundsLike(name, 'qq')).toBe(false)
})
