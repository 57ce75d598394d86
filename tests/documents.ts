import { Buffer } from 'node:buffer'
import type { App } from './journey'
import { expect } from './journey'

/** Serves as a photo of any document: `app.act('证件识别', …)` decides what the back end recognises in it. */
export const photo = { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNk+A8AAQUBAScY42YAAAAASUVORK5CYII=', 'base64') }

export type DocumentName = '营业执照' | '身份证人像面' | '身份证国徽面' | '拍照识别身份证' | '拍照识别银行卡'

/** Chooses a photo of the document, without checking whether it is accepted. */
export async function photograph(app: App, document: DocumentName) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.top.getByRole('button', { name: document }).click()
  await app.page.getByText('从相册选择', { exact: true }).click()
  await (await chooser).setFiles(photo)
}

export async function uploadDocuments(app: App, ...documents: DocumentName[]) {
  for (const document of documents) {
    await photograph(app, document)
    await expect(app.top.getByRole('button', { name: `重新拍摄${document}` })).toBeVisible()
  }
}

export async function chooseRegion(app: App) {
  await app.top.getByRole('button', { name: '请选择实际经营地址' }).click()
  await app.top.getByRole('button', { name: '确定', exact: true }).click()
  await expect(app.top.getByRole('button', { name: '请选择实际经营地址' })).toBeHidden()
}

/** Fills in a registration with documents. A business licence in `handed` is uploaded already. */
export async function fillIn(app: App, kind: '企业' | '个体工商户' | '个人', handed: DocumentName[] = []) {
  if (kind !== '个人' && !handed.includes('营业执照'))
    await uploadDocuments(app, '营业执照')
  await uploadDocuments(app, '身份证人像面', '身份证国徽面')
  await chooseRegion(app)
  if (kind === '个人') {
    await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜暖冬煤炭店')
    await app.top.getByPlaceholder('请输入详细经营地址').fill('煤炭物流园A区1号')
  }
}

/** Fills in the quick registration, which needs no documents. */
export async function fillInStore(app: App, kind: '企业' | '个人') {
  await app.open(`subPackages/mine-package/simple-register/simple-register?self_support=${kind}`)
  await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜暖冬煤业')
  await app.top.getByPlaceholder('请输入', { exact: true }).fill('郝春生')
  await chooseRegion(app)
  await app.top.getByPlaceholder('请输入详细经营地址').fill('煤炭物流园A区1号')
  await app.top.getByRole('checkbox').click()
}
