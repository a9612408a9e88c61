import { asyncProvider } from '../../container/provider'
import { isObject } from '../../utils/json'
import { apiClientProvider } from './apiClientProvider'
import { SystemSettings } from './SystemSettings'

export const systemSettingsProvider = asyncProvider(async (ref) => {
  const read = (data: unknown) => SystemSettings.fromJson(isObject(data) ? data : {})
  const { data } = await ref.read(apiClientProvider).get('/app/settings', { read })
  if (!data) throw new Error('The settings could not be loaded')
  return data
})
