/* The web page that plays the coal videos: one below the other, as far as the list goes. */
const query = new URLSearchParams(location.hash.slice(1))
const base = '/sample/prod/buyer_portal'
const tell = (type, more = {}) => parent.postMessage({ type, ...more }, '*')
const signedIn = () => Boolean(query.get('token'))

async function ask(path, body) {
  const answer = await fetch(`${base}${path}?sample-world=${encodeURIComponent(query.get('world'))}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', 'authorization': query.get('token') },
    body: JSON.stringify(body),
  })
  return answer.json()
}

const list = document.querySelector('main')
const size = Number(query.get('size')) || 10
let page = Number(query.get('page')) || 1
let isOver = false
let isLoading = false
/** The section whose video is visible. */
let shown

async function loadPage() {
  if (isOver || isLoading)
    return
  isLoading = true
  const label = query.get('label')
  const words = query.get('searchValue')
  const liked = query.get('type') === '喜欢'
  const { results = [], total_page } = await ask(liked ? '/give_a_like/get_get_a_like_list' : '/find_goods/get_find_goods_list', {
    page,
    size,
    param: [
      ...label ? [{ field: 'label', value: label, operation: '%' }] : [],
      ...words && !liked ? ['title', 'search_hot_word'].map(field => ({ field, value: words, operation: '%', or_group: 'keywords' })) : [],
    ],
    sort: [...label || liked ? [] : [{ field: 'sort_field', order: 'DESC' }], { field: 'create_time', order: 'DESC' }],
  })
  results.map(one => one.findGoods ?? one).forEach(addVideo)
  isOver = !results.length || page >= total_page
  page++
  isLoading = false
}

function element(tag, properties, ...children) {
  const made = Object.assign(document.createElement(tag), properties)
  made.append(...children)
  return made
}

function addVideo(video) {
  const player = element('video', { src: `/sample/media/${video.video_path}`, loop: true, playsInline: true, preload: 'none' })
  player.addEventListener('click', () => player.paused ? player.play() : player.pause())
  const bar = element('input', { type: 'range', min: 0, max: 1, step: 0.001, value: 0, ariaLabel: '进度' })
  player.addEventListener('timeupdate', () => bar.value = player.currentTime / (player.duration || 1))
  bar.addEventListener('input', () => player.currentTime = bar.value * (player.duration || 0))

  const button = (icon, name, text, run) => {
    const made = element('button', { type: 'button', ariaLabel: name, innerHTML: `<svg><use href="#icon-${icon}"></use></svg>` }, element('span', { textContent: text }))
    made.addEventListener('click', run)
    return made
  }
  const like = button('like', '点赞', '', changeLike)
  const draw = () => {
    like.lastChild.textContent = video.praise_num
    like.ariaPressed = String(Boolean(video.giveALike))
  }
  draw()
  async function changeLike() {
    if (!signedIn())
      return tell('toLogin')
    const { ok } = await ask(video.giveALike ? '/give_a_like/cancel_give_a_like' : '/give_a_like/add_give_a_like', { type_id: video.id })
    if (!ok)
      return
    video.giveALike = !video.giveALike
    video.praise_num += video.giveALike ? 1 : -1
    draw()
    tell('updateVideoItemGiveLike', { data: { id: video.id, giveALike: video.giveALike, praise_num: video.praise_num } })
  }
  const comment = () => signedIn() ? tell('navigateTo', { url: `/pages/previewVideo/infoVideo/comment?id=${video.id}` }) : tell('toLogin')
  const share = () => tell('share', { data: { id: video.id, title: video.title, src: player.src } })
  const goods = element('button', { type: 'button', className: 'goods', hidden: !video.relevance }, element('b', { textContent: video.goods_show_name }), element('span', { textContent: `¥${video.goods_price}/吨` }), element('em', { textContent: '立即查看' }))
  goods.addEventListener('click', () => {
    player.pause() // it would play on behind the goods
    tell('navigateTo', { url: `/subPackages/mine-package/goods-details/goods-details?id=${video.goods_id}` })
  })
  const section = element(
    'section',
    {},
    player,
    element('aside', {}, like, button('comments', '评论', video.comments_num, comment), button('send', '分享', '分享', share)),
    element('footer', {}, goods, element('h1', { textContent: video.title })),
    bar,
  )
  list.append(section)

  let isCounted = false
  new IntersectionObserver(([seen]) => {
    if (!seen.isIntersecting)
      return player.pause()
    shown = section
    player.play().catch(() => {
      player.muted = true // some browsers play sound only after a tap
      void player.play().catch(() => {})
    })
    if (!isCounted) {
      isCounted = true
      void ask('/find_goods/add_find_goods_views', { id: video.id }).then(() => tell('addVideoItemView', { data: { id: video.id } }))
    }
    if (!section.nextElementSibling?.nextElementSibling)
      void loadPage()
  }, { threshold: 0.6 }).observe(section)
}

document.querySelector('#back').addEventListener('click', () => tell('navigateBack'))
// When an iPhone is turned, the page keeps its scroll position in pixels, where another video is now.
addEventListener('resize', () => shown?.scrollIntoView())
// Videos stop when the user switches to another app or browser tab.
document.addEventListener('visibilitychange', () => document.hidden && document.querySelectorAll('video').forEach(player => player.pause()))
void loadPage().then(() => list.children[Number(query.get('index')) || 0]?.scrollIntoView())
