import { type FormEvent, useState } from 'react'
import { useNotifier } from '../../../core/container/react'
import { authServiceProvider } from '../../../core/services/api/authServiceProvider'
import { AppSnackBar } from '../../../shared/widgets/AppSnackBar'
import { Button } from '../../../shared/widgets/Button'
import { TextField } from '../../../shared/widgets/TextField'

export function LoginPage() {
  const auth = useNotifier(authServiceProvider)
  const [username, setUsername] = useState('')
  const [password, setPassword] = useState('')
  const submit = async (event: FormEvent) => {
    event.preventDefault()
    const device = { deviceId: 'browser', deviceName: 'Browser' }
    const { code, message } = await auth.login({ username, password, byPhone: false, ...device })
    if (code !== 0) AppSnackBar.warning(message)
  }
  return (
    <form onSubmit={submit} style={{ display: 'grid', gap: 16, padding: 24 }}>
      <TextField label="用户名" value={username} onChange={setUsername} autoComplete="username" />
      <TextField
        label="密码"
        type="password"
        value={password}
        onChange={setPassword}
        autoComplete="current-password"
      />
      <Button type="submit">登录</Button>
    </form>
  )
}
