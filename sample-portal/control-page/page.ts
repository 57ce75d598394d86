/*
 * Renders the whole control page as one HTML string, for the first load as well as for refreshes.
 * The script fetches the page again and replaces just the contents of elements with data-live, so
 * each of these needs its own name and anything that changes must stand inside one. Buttons carry
 * their address and JSON body in data-post and data-body, so a new action needs no new script. The
 * html tag escapes inserted values; the page's own script and style go through raw because
 * escaping would break them.
 */
import { html, raw } from 'hono/html'
import { sampleUsers, users } from '../areas/accounts/users'
import { timeOf } from '../clock'
import { controls } from '../control'
import type { Control } from '../control'
import { faults } from '../fault'
import { addresses } from '../portal'
import { now } from '../records'
import { smsCodes } from '../sms'
import script from './buttons.js?raw'
import style from './page.css?raw'

/**
 * Limit for each group, not for the page. With 45 matches a group shows 40 and says that 5 remain,
 * while the search still covers all of them.
 */
const rowsShown = 40

/** The page at /control. Its buttons send JSON to the addresses that tests use. It updates itself while it is visible. */
export const controlPage = (find: string) => html`<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, viewport-fit=cover">
<title>样例后端</title>
<style>${raw(style)}</style>
<header>
  <h1>样例后端</h1>
  <p>在这里扮演买家以外的所有人：卖家、司机、银行、审核员。</p>
  <a href="/">打开应用</a>
</header>
<section>
  <h2>短信验证码</h2>
  <div data-live="codes">
    ${smsCodes.all().reverse().map(({ phone, purpose, code }) => html`<div class="row"><div>${phone}<small>${purpose}</small></div><strong>${code}</strong></div>`)}
    ${smsCodes.all().length ? '' : html`<p>还没有。应用里获取的验证码会出现在这里。</p>`}
  </div>
</section>
<section>
  <h2>登录</h2>
  <div class="people">
    ${sampleUsers.map(({ phone, about }) => html`<button data-phone="${phone}"><b>${users.find(user => user.phone === phone)?.name ?? '新用户'}</b><span>${phone}</span><small>${about}</small></button>`)}
  </div>
</section>
<section>
  <h2>记录</h2>
  <input type="search" name="find" value="${find}" placeholder="按名称、编号或状态查找" aria-label="查找">
  <div data-live="groups">${[...controls].map(([name, group]) => readGroup(name, group, find))}</div>
</section>
<section>
  <h2>下一次回答</h2>
  <form data-post="/control/next">
    <label>地址<input name="path" list="addresses" required placeholder="/sale_order/add_sale_order"></label>
    <datalist id="addresses">${addresses().map(address => html`<option value="${address}">`)}</datalist>
    <label>变慢<input name="slow" type="number" min="0" placeholder="毫秒"></label>
    <label>拒绝<input name="refuse" placeholder="原因，如：库存不足"></label>
    <label>出错<select name="status"><option value="">不出错</option>${[401, 404, 500, 503].map(status => html`<option>${status}</option>`)}</select></label>
    <label>次数<input name="times" type="number" min="1" value="1"></label>
    <label class="tick"><input name="lose" type="checkbox" value="1">已执行，但回答丢失</label>
    <button>设定</button>
  </form>
  <div data-live="next">${faults.all().map(one => html`<div class="row">
    <div>${one.path}<small>${describe(one)}</small></div>
    <div class="actions"><button data-post="/control/next" data-body="${JSON.stringify({ forget: one.id })}">取消</button></div>
  </div>`)}</div>
</section>
<section>
  <h2>时间</h2>
  <p data-live="clock">后端现在是 <b>${timeOf(now()).slice(0, 16)}</b></p>
  <div class="actions">
    ${Object.entries({ '+1小时': 60, '+1天': 1440, '+30天': 43_200 }).map(([label, forward]) => html`<button data-post="/control/clock" data-body="${JSON.stringify({ forward })}">${label}</button>`)}
    <button data-post="/control/clock" data-body="{}">回到现在</button>
  </div>
</section>
<section>
  <h2>重新开始</h2>
  <p>所有记录回到最初，已登录的人需要重新登录。</p>
  <button data-post="/control/reset" data-body="{}" data-sure="确定要重新开始吗？">重新开始</button>
</section>
<script>${raw(script)}</script>
</html>`

/** A group with an error, while somebody edits its code, must not hide the others. */
function readGroup(name: string, group: Control<any>, find: string) {
  // groupRows calls the functions that an area declared, and any of them may throw. Catching here,
  // once per group, replaces that group with a short message and keeps the rest of the page
  // working.
  try {
    return groupRows(name, group, find)
  }
  catch (problem) {
    console.error(`[sample portal] The controls of ${name} can't be shown`, problem)
    return html`<p>${name}现在无法显示，原因在终端里。</p>`
  }
}

/**
 * Gives the rows of one group that match the search, each with the buttons of the actions possible
 * for it now. An action without "when" always gets its button.
 */
function groupRows(name: string, { rows, title, state, actions = {} }: Control<any>, find: string) {
  // Title and state are worked out for all rows before the filter, because the search looks in
  // these texts and not in the record's fields. The row stays beside them for its id and for
  // "when".
  const all = rows().map(row => ({ row, title: title(row), state: state?.(row) ?? '' }))
  // An empty search matches everything, since every string includes "". The filter returns a new
  // array, so reversing it leaves the array from rows() in its order.
  const found = all.filter(one => `${one.title} ${one.state}`.includes(find)).reverse()
  // A search hides groups without a match. Without a search an empty group stays visible with the
  // count 0.
  if (find && !found.length)
    return ''
  // A search opens the groups so that matches show at once. The script uses data-name to find the
  // same group after a refresh and keep it open.
  return html`<details data-name="${name}" ${find ? 'open' : ''}>
      <summary>${name}<span>${found.length}</span></summary>
      ${found.slice(0, rowsShown).map(({ row, title, state }) => html`<div class="row">
        <div>${title}<small>${state}</small></div>
        <div class="actions">${Object.entries(actions).filter(([, { when }]) => when?.(row) ?? true).map(([action, { question }]) => html`<button data-post="/control/do" data-body="${JSON.stringify({ group: name, id: row.id, action })}" ${question ? html`data-question="${question}"` : ''}>${action}</button>`)}</div>
      </div>`)}
      ${found.length > rowsShown ? html`<p>还有${found.length - rowsShown}条，请用上面的查找。</p>` : ''}
    </details>`
}

/**
 * Lists the effects that are set and drops empty ones; the remaining count always stands last. For
 * example, { slow: 3000, lose: true, times: 2 } becomes "慢3000毫秒，回答丢失，还有2次".
 */
const describe = ({ slow, refuse, status, lose, times }: ReturnType<typeof faults.all>[number]) =>
  [slow && `慢${slow}毫秒`, refuse && `拒绝：${refuse}`, status && `状态${status}`, lose && '回答丢失', `还有${times}次`].filter(Boolean).join('，')
