import type { UserLabelConfig } from '@/api/records/home'
import { miningAreas } from '../coal/mining-areas'
import { control } from '../../control'
import { answer, post, refuse, visitor } from '../../portal'
import { collection } from '../../records'
import { users } from './users'

/** What users said about the coal that they need; the id is the user's. An empty text means that they skipped the question. */
const labels = collection<{ id: number; text: string }>('user labels', () =>
  [1002, 1003, 1004].map(id => ({ id, text: '经营偏好:块煤&sort:2' })))

const areasIn = (region: string) => miningAreas.filter(area => area.region === region).map(area => area.name).join('#')

/** The question is asked until it is answered or skipped. */
post('/user_label_config/get_user_label_config_list', visitor(({ user }) => answer({
  id: user?.id,
  buyerUserLabelList: !user || labels.get(user.id)
    ? []
    : [
        { label: '矿区偏好', content: '内蒙矿区#陕西矿区#山西矿区#新疆矿区', sort: 1 },
        { label: '经营偏好', content: '块煤#籽煤#原粉煤#焦煤#煤泥#矸石', sort: 2 },
        { label: '蒙煤矿区偏好', content: areasIn('内蒙'), sort: 3 },
        { label: '陕煤矿区偏好', content: areasIn('陕西'), sort: 4 },
        { label: '煤种偏好', content: '大块#中块#三六块#二五籽#三八块', sort: 5 },
        { label: '热值范围', content: '4500以下#4500-5000#5000-5500#5500-6000#6000以上', sort: 6 },
      ],
} satisfies UserLabelConfig)))

post('/user_label_config/update_buyer_user_label', ({ user, body }) => {
  if (!body.buyer_user_label)
    return refuse('请至少选择一个标签')
  labels.add({ id: user.id, text: String(body.buyer_user_label) })
  return answer(null, '设置成功')
})

post('/user_label_config/update_user_ext_skip_flag_time', ({ user }) => {
  labels.add({ id: user.id, text: '' })
  return answer()
})

control('用煤偏好', {
  rows: () => labels.all(),
  title: ({ id }) => users.get(id)?.name ?? '',
  state: ({ text }) => text || '已跳过',
  actions: { 重新询问: { run: ({ id }) => labels.remove(id) } },
})
