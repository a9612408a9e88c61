import PhoneIcon from '~icons/ic/outline-phone-android'
import { MobileNumber } from '../utils/MobileNumber'
import { type AuthFieldProps, MobileAuthField } from './MobileAuthField'

type Props = Pick<AuthFieldProps, 'hint' | 'value' | 'onChange'>

export function PhoneField({ onChange, ...field }: Props) {
  return (
    <MobileAuthField
      {...MobileNumber.input}
      {...field}
      name="phone"
      icon={<PhoneIcon />}
      onChange={(text) => onChange(MobileNumber.digitsOf(text))}
    />
  )
}
