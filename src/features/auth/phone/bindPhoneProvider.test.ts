import { beforeEach, expect, test } from 'vitest'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { openForm } from '../testing/openForm'
import { bindPhoneProvider } from './bindPhoneProvider'

beforeEach(() => setCurrentLanguage(AppLanguage.en))

const filled = { phone: '13800000002', code: '123456' }

test('binds the first number with one code', async () => {
  const { form, bodiesTo } = openForm(bindPhoneProvider(''))
  form.edit({ ...filled, code: '12345' })
  expect(await form.submit()).toBe(false)
  expect(form.state.notice).toMatchObject({ field: 'code' })
  form.edit(filled)
  expect(await form.submit()).toBe(true)
  expect(bodiesTo('/user/phone/bind')).toEqual([filled])
  expect(AppSnackBar.shown()?.message).toBe('Phone number linked successfully')
})

test('changes a number with a code for each; the old one gets its own without any input', async () => {
  const { form, bodiesTo } = openForm(bindPhoneProvider('13800000001'))
  expect(await form.sendCode()).toBe(false)
  expect(await form.sendOldCode()).toBe(true)
  form.typePhone('13800000002')
  expect(await form.sendCode()).toBe(true)
  expect(bodiesTo('/user/phone/change/send-code')).toEqual([
    { target: 'old' },
    { phone: '13800000002', target: 'new' },
  ])
  form.edit({ code: '123456', oldCode: '12345' })
  expect(await form.submit()).toBe(false)
  expect(form.state.notice).toMatchObject({ field: 'oldCode' })
  form.edit({ oldCode: '654321' })
  expect(await form.submit()).toBe(true)
  expect(bodiesTo('/user/phone/change')).toEqual([{ ...filled, old_code: '654321' }])
})
