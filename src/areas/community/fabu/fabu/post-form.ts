/*
 * Creates the form of a community post, fills it from an existing post, checks it and tells what
 * its text should contain. A form starts with `newPost` or `fromPost`, is filled in by the user,
 * and goes through `findPostProblem`, which returns one problem at a time, or undefined if the
 * form is complete.
 */
import type { Post, PostForm, PostPicture } from '@/api/records/community'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { isMobileNumber } from '@/utils/text'

/**
 * Returns a new object with its own picture list on each call, so forms can be changed
 * independently. `article_type` is left out: it stays undefined until a label is chosen, which
 * `findPostProblem` reports.
 */
export const newPost = (): PostForm => ({
  user_id: '',
  user_name: '',
  user_portrait: '',
  title: '',
  contacts_name: '',
  contacts_phone: '',
  content: '',
  imageLikeComments: [],
  video_url: '',
  video_cover: '',
  video_id: '',
  contacts: '',
})

/** The media server makes the cover picture: the frame one second into the video. */
export const videoFields = (video_url: string) =>
  ({ video_url, video_cover: video_url && `${video_url}?x-oss-process=video/snapshot,t_1000,f_jpg,ar_auto`, video_id: '' })

/** The form for a rejected post, to be edited and published again. */
export const fromPost = ({ id, user_id, user_name, user_portrait = '', title = '', content, article_type, contacts_name = '', contacts_phone = '', imageLikeComments, video_url = '' }: Post): PostForm => ({
  ...newPost(),
  id,
  user_id,
  user_name,
  user_portrait,
  title,
  content,
  article_type,
  contacts_name,
  contacts_phone,
  imageLikeComments: imageLikeComments ?? [],
  ...videoFields(video_url),
})

export const noMedia = '请上传图片或者视频'

export function findPostProblem(form: PostForm): Problem | undefined {
  const title = form.title.trim()
  // The order decides which message appears: an empty title also has fewer than 5 characters, but
  // is reported as missing because that row comes first. The same goes for an empty phone number
  // and its format. All conditions are evaluated before `firstProblem` runs, so each must cope
  // with empty fields.
  return firstProblem([
    [!title, '请输入标题', '标题：'],
    [title.length < 5, '标题至少5个字', '标题：'],
    [!form.article_type, '请选择分类标签', '标签：'],
    [!form.contacts_name.trim(), '请输入联系人', '联系人：'],
    [!form.contacts_phone, '请输入联系方式', '联系方式：'],
    [!isMobileNumber(form.contacts_phone), '手机号格式错误', '联系方式：'],
    [!form.content.trim(), '请输入内容', '内容'],
    [!form.video_url && !form.imageLikeComments.length, noMedia, '上传图片或视频：'],
  ])
}

/** A label alone isn't worth a draft: it is quickly chosen again. */
export const isWorthKeeping = ({ title, contacts_name, contacts_phone, content, video_url, imageLikeComments }: PostForm): boolean =>
  Boolean(title || contacts_name || contacts_phone || content || video_url || imageLikeComments.length)

/**
 * Shortens the addresses of pictures in the store to their paths: with the store 'S/', 'S/a.jpg'
 * becomes 'a.jpg'. Other addresses stay as they are, and so does the order.
 */
export const pathsIn = (pictures: readonly PostPicture[], store: string): string[] =>
  pictures.map(({ url }) => url.startsWith(store) ? url.slice(store.length) : url)

/**
 * The keys must equal the values of `article_type` exactly. A label without an entry gets the
 * general text in `contentHint`.
 */
const hints: Record<string, string> = {
  供煤: '请输入煤厂名称、煤种、热值、含硫量（%）、灰分（%）、挥发分（%）、库存量及价格',
  求煤: '请说明需求煤种、热值范围（kcal/kg）、含硫量上限（%）、需求量、到货地点（省/市）、期望价格区间（元/吨）及质量要求',
  场地租赁: '请填写场地位置（省市区+街道）、面积（亩）、地面硬化情况、装卸设备、仓储容量（吨）、消防资质、租赁价格（元/月）',
  招聘英才: '请注明招聘岗位、薪资范围（元/月）、工作经验要求、技能证书要求、工作地点及福利（食宿/社保）',
  托盘: '请描述托盘业务类型、需求额度（万元）、合作周期（月）',
  找车: '请说明货物类型、运输路线（起点→终点）、车型要求（如半挂/自卸车）、装货时间及运费报价',
  供车: '请填写可提供车型（如6.8米高栏/13米平板）、数量（辆）、载重（吨）、常跑路线、运费单价、可调度时间',
  工程机械: '请列明机械类型（如装载机/挖掘机）、吨位/型号、作业地点、租赁价格（元/天/台）、设备照片',
}

/** What the text should tell, by the post's label. */
export const contentHint = (label = ''): string => hints[label] ?? '请输入煤厂、煤种、热值以及含硫情况等煤炭相关信息'
