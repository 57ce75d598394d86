import type { Change } from '../changes.spec'
import type { App } from '../journey'

const count = (records: string) => async (app: App) => (await app.records(records)).length

async function writeFeedback(app: App) {
  await app.open('subPackages/mine-package/feedback/feedback')
  await app.top.getByRole('textbox').fill('运费走势加载很慢')
}

async function writeComment(app: App) {
  await app.open('pages/previewVideo/infoVideo/comment?id=8001')
  await app.top.getByLabel('评论内容').fill('多少钱一吨？')
}

async function writePost(app: App) {
  await app.open('pages/fabu/fabu')
  await app.top.getByLabel('标题').fill('东胜四九块现货')
  await app.top.getByRole('button', { name: '供煤' }).click()
  await app.top.getByLabel('联系人').fill('周启明')
  await app.top.getByLabel('联系方式').fill('13800000003')
  await app.top.getByLabel('内容').fill('热值5800大卡，库存800吨，随时装车。')
  await app.top.getByRole('button', { name: '添加图片或视频' }).click()
  await app.page.getByText('照片', { exact: true }).click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择', { exact: true }).click()
  await (await chooser).setFiles('sample-portal/clips/yard.jpg')
  await app.top.getByRole('button', { name: '查看图片' }).waitFor()
}

async function changeName(app: App) {
  await app.open('pages/setting/user-info-edit')
  await app.top.getByRole('textbox').first().fill('周启明二号')
}

const renamed = async (app: App) => (await app.records('users')).filter(({ name }) => name === '周启明二号').length

export default [
  { name: 'feedback is sent', open: writeFeedback, taps: ['提交'], path: '/feedback/add_feedback', count: count('feedback'), done: '我们会在 1-2 个工作日内回复您' },
  { name: 'a video is commented on', open: writeComment, taps: ['发送'], path: '/comments/add_comments', count: count('video comments'), done: '评论成功' },
  { name: 'a post is published', open: writePost, taps: ['发布', '确定'], path: '/post/add_post', count: count('posts'), done: '发布成功，请等待审核' },
  { name: 'a name is changed', open: changeName, taps: ['保存'], path: '/buyer_user/update_buyer_user', count: renamed, done: '修改成功' },
  {
    name: 'an account is closed',
    phone: '13800000001',
    open: app => app.open('pages/setting/account-close'),
    taps: ['同意并注销', '确认注销'],
    path: '/buyer_user/buyer_user_loginout',
    count: async app => (await app.records('users')).filter(({ name }) => name === '已注销用户').length,
    done: '注销成功',
  },
] satisfies Change[]
