import type { App } from './journey'

export const payPassword = '135790'

export const setPassword = (app: App, company = 2003) => app.act('支付密码', company, '设置支付密码', payPassword)

export const typePassword = (app: App, digits = payPassword) => app.page.getByLabel('密码', { exact: true }).last().pressSequentially(digits)
