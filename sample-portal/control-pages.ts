/*
 * Serves the control page and the JSON calls behind its buttons, which tests can send too. The
 * handlers keep no state of their own: they change the declared controls' records, the faults, the
 * fillings or the clock, and the portal's answers follow from those. Refusals come with an error
 * status, which makes the page's script show their message.
 */
import { Hono } from 'hono'
import { signIn } from './areas/accounts/account'
import { timeOf } from './clock'
import { controls } from './control'
import { controlPage } from './control-page/page'
import { faults } from './fault'
import { fillings } from './filling'
import { refuse } from './portal'
import { collectionNames, now, recordsOf, resetWorld, setClock } from './records'

export const controlPages = new Hono()

controlPages.get('/', c => c.html(controlPage(c.req.query('find') ?? '')))

controlPages.post('/do', async (c) => {
  const { group, id, action, text = '' } = await c.req.json()
  const declared = controls.get(group)
  // The search runs over the group's current rows, so a row that has left the group gives 404.
  const row = declared?.rows().find(one => String(one.id) === String(id))
  const step = declared?.actions?.[action]
  if (!row || !step)
    return c.json(refuse(`没有这一步：${group} ${id} ${action}`), 404)
  // Checked again here, because the page may show a button from before the state changed, and
  // tests send actions without any button.
  if (step.when?.(row) === false)
    return c.json(refuse(`现在不能“${action}”`), 409)
  const result = await step.run(row, String(text)) as { ok?: boolean } | undefined
  // An action fails just when it returns ok: false; returning nothing counts as success.
  return result?.ok === false ? c.json(result, 409) : c.json({ ok: true, row })
})

controlPages.post('/sign-in', async (c) => {
  const { phone } = await c.req.json()
  return /^1\d{10}$/.test(phone) ? c.json(signIn(phone)) : c.json(refuse('手机号需要11位数字'), 400)
})

controlPages.post('/next', async (c) => {
  const { path, hold, slow, refuse: reason, status, lose, times, forget } = await c.req.json()
  if (forget)
    return c.json({ ok: faults.remove(forget) })
  if (!path)
    return c.json(refuse('缺少地址'), 400)
  // The form sends text, so "3000" becomes 3000, an empty field becomes undefined and empty times
  // become 1.
  return c.json(faults.add({
    path,
    hold: Boolean(hold),
    slow: Number(slow) || undefined,
    refuse: reason || undefined,
    status: Number(status) || undefined,
    lose: Boolean(lose),
    times: Number(times) || 1,
  }))
})

controlPages.post('/fill', async (c) => {
  const { rows } = await c.req.json()
  return c.json(fillings.add({ rows }))
})

controlPages.post('/clock', async (c) => {
  const { now: time, forward } = await c.req.json()
  // With "T" the text is read as local time. "forward" counts from the portal's present time, so
  // two presses of +1天 add two days; an empty body returns to the real time.
  setClock(time ? new Date(time.replace(' ', 'T')) : forward ? new Date(now().getTime() + forward * 60_000) : new Date())
  return c.json({ now: timeOf(now()) })
})

controlPages.post('/reset', (c) => {
  resetWorld()
  return c.json({ ok: true })
})

controlPages.get('/records', c => c.json(collectionNames()))

controlPages.get('/records/:name', (c) => {
  const records = recordsOf(c.req.param('name'))
  return records ? c.json(records) : c.json(refuse('没有这种记录'), 404)
})
