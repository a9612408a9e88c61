import type { Page } from 'playwright'

/** Fills in the sign-in page and sends it, as one of the demo accounts. */
export async function signIn(
  page: Page,
  username: string,
  password = 'brindo-demo',
): Promise<void> {
  await page.getByLabel('请输入用户名').fill(username)
  await page.getByLabel('请输入密码').fill(password)
  await page.getByRole('checkbox', { name: '我已阅读并同意' }).tap()
  await page.getByRole('button', { name: '登录', exact: true }).tap()
}
