/* eslint-disable no-alert -- A tool for developers may ask in the browser's own dialogs. */

const find = document.querySelector('[name=find]')
/**
 * Maps each live element to the server's HTML last put into it. The element's own innerHTML won't
 * do for comparison, since opening a group changes it.
 */
const known = new Map()

/**
 * Gives the parsed answer, or false after showing the refusal, so callers can test the result.
 */
async function send(address, body) {
  const answer = await fetch(address, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
  const result = await answer.json()
  if (!answer.ok)
    alert(result.msg)
  return answer.ok && result
}

/** Updates the live parts of the page, such as codes and states. Text that the user is typing stays. */
async function refresh() {
  const text = await (await fetch(`/control?find=${encodeURIComponent(find.value)}`)).text()
  const page = new DOMParser().parseFromString(text, 'text/html')
  for (const part of document.querySelectorAll('[data-live]')) {
    const next = page.querySelector(`[data-live=${part.dataset.live}]`)
    if (known.get(part) === next.innerHTML)
      continue
    // Store the HTML before the loop below adds "open"; otherwise an opened group would differ at
    // each refresh and be rebuilt every two seconds.
    known.set(part, next.innerHTML)
    for (const group of part.querySelectorAll('details[open]'))
      next.querySelector(`[data-name="${group.dataset.name}"]`)?.setAttribute('open', '')
    part.replaceChildren(...next.childNodes)
  }
}

setInterval(() => document.hidden || refresh(), 2000)
find.addEventListener('input', refresh)

async function signIn(phone) {
  const user = await send('/control/sign-in', { phone })
  if (!user)
    return
  for (const key of ['roleValue', 'sellerBulkContractInfo']) // these belong to the previous user
    localStorage.removeItem(key)
  localStorage.setItem('userInfo', JSON.stringify(user))
  localStorage.setItem('token', JSON.stringify(user.token))
  location.href = '/'
}

addEventListener('click', async ({ target }) => {
  const { phone, post, body, question, sure } = target.closest('button')?.dataset ?? {}
  if (phone)
    return signIn(phone)
  if (!post || (sure && !confirm(sure)))
    return
  // Cancelling the dialog gives null and stops the action. Without a question the text is
  // undefined, which JSON.stringify leaves out.
  const text = question ? prompt(question) : undefined
  if (text === null)
    return
  await send(post, { ...JSON.parse(body), text })
  await refresh()
})

addEventListener('submit', async (event) => {
  event.preventDefault()
  // FormData holds strings and omits an unticked checkbox, so the server converts "3000" or ""
  // itself.
  await send(event.target.dataset.post, Object.fromEntries(new FormData(event.target)))
  await refresh()
})
