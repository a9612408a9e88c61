import { RawReply } from '../http/RawReply'
import { open, type Routes } from '../http/Router'

export const appContentRoutes: Routes = {
  'GET /ping': open(() => null),
  'GET /app/settings': open(({ settings }) => settings),
  'GET /app/user-agreement': open(() => userAgreement),
  'GET /app/privacy-policy': open(() => privacyPolicy),
  'GET /app/discovery': () => discoveryLinks,
  'GET /app/hot-update/check': open(() => ({ has_patch: false })),
  'POST /app/hot-update/report': open(({ body }) => {
    body.text('status')
  }),
  'GET /release-manifest.json': open(() => releaseManifest),
}

const userAgreement = {
  title: '用户协议',
  content: `# 用户协议

欢迎使用 Brindo。这是开发环境里的示例协议。

1. 请使用真实、有效的资料注册账号。
2. 请勿发布违法或侵犯他人权益的内容。
3. 账号由您本人保管，请勿转借他人。

如有疑问，请联系**客服**。`,
}

const privacyPolicy = {
  title: '隐私政策',
  content: `# 隐私政策

这是开发环境里的示例政策。

- 我们只收集提供服务所必需的信息。
- 聊天内容只保存在内存中，服务停止后即被清除。`,
}

const discoveryLinks = [
  { id: 1, title: '帮助中心', url: 'https://example.com/help', icon_url: '' },
  { id: 2, title: 'City guide', url: 'https://example.com/city', icon_url: '' },
]

const releaseManifest = new RawReply(
  200,
  { 'Content-Type': 'application/json' },
  JSON.stringify({
    build_number: 1,
    version: '1.0.0',
    sha256: '0'.repeat(64),
    application_id: 'com.muv.brindo',
    apk: 'brindo.apk',
  }),
)
