import type { AiCoalSource, AssayReading } from '@/api/records/blending'
import { moment } from '../../clock'
import { answer, get, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { qualityOf } from '../accounts/documents'

interface OwnSource extends AiCoalSource {
  id: number
  user_id: number
  update_time: string
}

const minesAround = ['补连塔末煤', '榆阳洗精末', '神木三八块', '府谷混煤', '准格尔沫煤', '朔州动力煤', '大同精末', '横山洗末煤']

function createSource(id: number, user_id: number, name: string, more: Partial<Omit<AiCoalSource, 'id'>> = {}): OwnSource {
  const random = new Random(`own source ${id}`)
  const time = moment(-60 * 24 * random.whole(1, 60) - random.whole(0, 600))
  return {
    id,
    user_id,
    name,
    heat_value: random.whole(42, 60) * 100,
    sulfur_content: random.number(0.3, 1.4),
    price: random.whole(42, 72) * 10,
    moisture_content: null,
    ash_content: null,
    volatile_content: null,
    fixed_carbon: null,
    recognized_image_url: '',
    recognition_raw_json: null,
    create_time: time,
    update_time: time,
    ...more,
  }
}

const assayed = (moisture_content: number, ash_content: number, volatile_content: number, fixed_carbon: number) => ({ moisture_content, ash_content, volatile_content, fixed_carbon })

export const ownSources = collection<OwnSource>('own coal sources', () => [
  createSource(7001, 1003, '神木洗末煤', { heat_value: 5800, sulfur_content: 0.35, price: 655, ...assayed(13.5, 8.2, 31.4, 46.9) }),
  createSource(7002, 1003, '府谷混煤', { heat_value: 4900, sulfur_content: 0.62, price: 508, ...assayed(15.2, 16.4, 28.8, 39.6) }),
  createSource(7003, 1003, '朔州高硫煤', { heat_value: 5100, sulfur_content: 1.45, price: 452, ...assayed(9.8, 21.5, 27.3, 41.4) }),
  createSource(7004, 1003, '煤泥干粉', { heat_value: 3600, sulfur_content: 0.88, price: 286 }),
  ...Array.from({ length: 25 }, (_, i) => createSource(7101 + i, 1007, `${minesAround[i % minesAround.length]}${Math.floor(i / minesAround.length) + 1}号`)),
])

const findOwn = ({ user }: UserCall, id: unknown) => {
  const source = ownSources.get(id)
  return source?.user_id === user.id ? source : undefined
}

const show = ({ user_id, ...source }: OwnSource) => source

get('/ai/coal-source/list', ({ user }) =>
  answer(ownSources.where(({ user_id }) => user_id === user.id).sort((a, b) => b.update_time.localeCompare(a.update_time)).map(show)))

get('/ai/coal-source/detail', (call) => {
  const source = findOwn(call, call.query.id)
  return source ? answer(show(source)) : refuse('煤源不存在')
})

const readNumber = (value: unknown) => value === undefined || value === null || value === '' ? null : Number(value)

/** The app sends the figures as typed; they are stored as numbers. */
function readForm({ name, heat_value, sulfur_content, price, moisture_content, ash_content, volatile_content, fixed_carbon, recognized_image_url, recognition_raw_json }: any) {
  const indicators = Object.fromEntries(Object.entries({ heat_value, sulfur_content, price, moisture_content, ash_content, volatile_content, fixed_carbon })
    .map(([field, value]) => [field, readNumber(value)])) as Record<'heat_value' | 'sulfur_content' | 'price', number | null>
  return { name: String(name ?? '').trim().slice(0, 50), ...indicators, recognized_image_url: String(recognized_image_url ?? ''), recognition_raw_json: recognition_raw_json ?? null }
}

function findProblem(form: ReturnType<typeof readForm>) {
  if (!form.name || [form.heat_value, form.sulfur_content, form.price].includes(null))
    return '请填写完整信息'
  return Object.values(form).some(value => Number.isNaN(value)) ? '指标有误' : undefined
}

post('/ai/coal-source/create', ({ body, user }) => {
  const form = readForm(body)
  const problem = findProblem(form)
  return problem ? refuse(problem) : answer(show(ownSources.add({ ...form, user_id: user.id, create_time: moment(), update_time: moment() })), '保存成功')
})

post('/ai/coal-source/update', (call) => {
  const source = findOwn(call, call.body.id)
  const form = readForm(call.body)
  const problem = source ? findProblem(form) : '煤源不存在'
  return !source || problem ? refuse(problem!) : answer(show(Object.assign(source, form, { update_time: moment() })), '保存成功')
})

post('/ai/coal-source/recognize', ({ body }) => {
  const quality = qualityOf('化验单')
  if (quality === '无法识别')
    return refuse('无法识别化验单，请重新拍摄或手动填写')
  const random = new Random(String(body.fileUrl))
  const heat_value = random.whole(4200, 6100)
  const reading: AssayReading = {
    heat_value,
    sulfur_content: random.number(0.3, 1.4),
    moisture_content: random.number(8, 18),
    ash_content: quality === '部分模糊' ? null : random.number(6, 22),
    volatile_content: quality === '部分模糊' ? null : random.number(26, 36),
    fixed_carbon: random.number(38, 52),
  }
  return answer({ ...reading, recognition_raw_json: JSON.stringify({ '收到基低位发热量 Qnet,ar': heat_value, '全硫 St,ar': reading.sulfur_content }) })
})
