import { localized } from '@/core/i18n/localized'

const PATTERN = /^[A-Za-z]\w{4,31}$/

/** Why nobody could be found by this public id; none has no problem. */
export function idProblem(id: string): string | undefined {
  return id === '' || PATTERN.test(id) ? undefined : localized(rule)
}

const rule = {
  zhCN: '请以字母开头，输入 5–32 位字母、数字或下划线',
  zhTW: '請以字母開頭，輸入 5–32 位字母、數字或底線',
  en: 'Use 5–32 letters, digits or underscores, starting with a letter.',
}
