import type { FeedbackRecord, Message, MessageCentre, MessageGroup, NewFeedback } from '@/api/records/messages'
import { moment } from '../../clock'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse } from '../../portal'
import { collection } from '../../records'
import type { User } from '../accounts/users'
import { changedToday, followedKind } from '../prices/prices'

interface Feedback extends FeedbackRecord {
  id: number
  user_id: number
  phone: string
  content: string
}

const feedback = collection<Feedback>('feedback', () => [
  { id: 1, content: '希望报价页能看到最近三个月的走势。', daysAgo: 40, reply_content: '您好，价格详情里已经可以查看近一周、近一月和近一年的走势。', user_read_flag: true },
  { id: 2, content: '罕台北路口的摄像头经常黑屏。', daysAgo: 9, reply_content: '您好，设备已经更换，现在可以正常观看，感谢您的反馈！', user_read_flag: false },
  { id: 3, content: '煤场地址搬迁后怎么修改？', daysAgo: 5, follow_up_flag: true },
  { id: 4, content: '希望增加陕北籽煤的到厂价。', daysAgo: 1 },
].map(({ daysAgo, reply_content, ...rest }) => ({
  user_id: 1003,
  user_name: '周启明',
  phone: '13800000003',
  feedback_picture: '',
  feedback_video: '',
  create_time: moment(-60 * 24 * daysAgo),
  ...reply_content && { reply_content, reply_time: moment(-60 * (24 * daysAgo - 5)) },
  ...rest,
})))

const feedbackOf = (user: User) => feedback.where(one => one.user_id === user.id)

post('/feedback/add_feedback', ({ user, body }) => {
  const { content, feedback_picture = '', feedback_video = '' } = body as NewFeedback
  if (!content)
    return refuse('请输入反馈内容')
  feedback.add({ user_id: user.id, user_name: user.name, phone: user.phone, content, feedback_picture, feedback_video, create_time: moment() })
  return answer(null, '提交成功')
})

post('/feedback/get_my_feedback_list', ({ user, body }) =>
  pageOf(feedbackOf(user), { ...body, sort: [{ field: 'create_time', order: 'DESC' }] }))

post('/feedback/get_my_feedback_detail', ({ user, body }) => {
  const one = feedback.get(body.id)
  return one?.user_id === user.id ? answer(one) : refuse('反馈不存在')
})

post('/feedback/read_feedback', ({ user, body }) => {
  const one = feedback.get(body.id)
  if (one?.user_id !== user.id)
    return refuse('反馈不存在')
  one.user_read_flag = true
  return answer()
})

const hasNewReply = (one: Feedback) => Boolean(one.reply_time && !one.user_read_flag)

post('/feedback/get_my_feedback_unread_count', ({ user }) => answer(feedbackOf(user).filter(hasNewReply).length))

control('意见反馈', {
  rows: () => feedback.all(),
  title: one => one.content,
  state: one => `${one.user_name} ${one.phone}，${one.reply_time ? '已回复' : one.follow_up_flag ? '已电话联系' : '处理中'}`,
  actions: {
    回复: {
      when: one => !one.reply_time,
      question: '回复内容',
      run: (one, text) => feedback.change(one.id, { reply_content: text || '感谢您的反馈！', reply_time: moment(), user_read_flag: false }),
    },
    电话联系: { when: one => !one.reply_time && !one.follow_up_flag, run: one => feedback.change(one.id, { follow_up_flag: true }) },
  },
})

interface RefundNotice { id: number; user_id: number; title: string; amount: number; occurredAt: string; unread: boolean }

const refundNotices = collection<RefundNotice>('refund notices', () => [
  { id: 1, user_id: 1003, title: '会员退款成功', amount: 365, occurredAt: moment(-60 * 24 * 3), unread: true },
])

const replies = (user: User) => feedbackOf(user).filter(one => one.reply_time).map((one): Message => ({
  id: one.id,
  msgType: 'FEEDBACK_REPLY',
  title: '您的反馈有新回复',
  content: one.reply_content,
  occurredAt: one.reply_time!,
  unread: hasNewReply(one),
  jumpType: 'FEEDBACK',
  jumpId: one.id,
  groupType: 'SERVICE',
}))

const refunds = (user: User) => refundNotices.where(one => one.user_id === user.id).map(({ user_id, ...one }): Message =>
  ({ ...one, msgType: 'REFUND', jumpType: 'REFUND', jumpId: one.id, groupType: 'FUND' }))

const isUnread = ({ unread }: Message) => unread

function groupOf(groupType: MessageGroup['groupType'], groupName: string, messages: Message[], size: number): MessageGroup {
  const list = messages.sort((a, b) => String(b.occurredAt).localeCompare(String(a.occurredAt))).slice(0, size)
  return { groupType, groupName, total: messages.length, unread: messages.filter(isUnread).length, list }
}

post('/message/page', ({ user, body: { size = 20 } }) => {
  const groups = [groupOf('SERVICE', '服务消息', replies(user), size), groupOf('FUND', '资金消息', refunds(user), size)]
  const changed = changedToday(user)
  return answer({
    unreadTotal: groups[0]!.unread + groups[1]!.unread,
    todayReminder: changed.length ? { reminderText: `今日有 ${changed.length} 家您关注的煤矿更新了报价`, quotationType: followedKind[changed[0]!.type] } : null,
    groups,
  } satisfies MessageCentre)
})

get('/message/unread_count', ({ user }) => answer([...replies(user), ...refunds(user)].filter(isUnread).length))

post('/message/read', ({ user, body: { id, msgType } }) => {
  const read = msgType === 'REFUND' ? refundNotices.get(id) : feedback.get(id)
  if (read?.user_id !== user.id)
    return refuse('消息不存在')
  markRead(read)
  return answer()
})

post('/message/read_all', ({ user }) => {
  feedbackOf(user).filter(hasNewReply).forEach(markRead)
  refundNotices.where(one => one.user_id === user.id).forEach(markRead)
  return answer(null, '已全部标为已读')
})

const markRead = (read: Feedback | RefundNotice) =>
  Object.assign(read, 'title' in read ? { unread: false } : { user_read_flag: true })
