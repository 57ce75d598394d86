import type { Random } from '../../random'

const moods = [
  { mood: '稳中偏强', why: '坑口库存偏低，拉运车辆增多，部分煤矿上调5-15元/吨', next: '短期下跌空间有限，刚需可分批采购' },
  { mood: '僵持整理', why: '贸易商报价坚挺，下游还价意愿强，实际成交不多', next: '建议按需补库，不追高' },
  { mood: '小幅回落', why: '终端日耗回落，到港资源增加，市场情绪转弱', next: '等待日耗回升，关注主产区检修进度' },
  { mood: '供需两旺', why: '洗煤厂开工提升，民用煤备货启动，大块、中块走货最快', next: '紧俏块型请提前锁价，预留车辆' },
]

const questions = ['本周怎么走？', '还能涨吗？', '买家该怎么做？', '拐点到了吗？', '三个信号值得看']

/** A text as an editor of such texts leaves it: headings, a table, and now and then what came along with a copied paragraph. */
export function writeArticle(field: string, random: Random) {
  const { mood, why, next } = random.pick(moods)
  const price = random.whole(480, 820)
  const change = random.whole(-20, 20)
  const leftover = random.chance(0.1) ? '<p onclick="alert(1)" style="position:fixed">转载内容仅供参考。<script>document.title="x"</script></p>' : ''
  return {
    article_name: `${field}${mood}，${random.pick(questions)}`,
    overview: random.chance(0.85) ? `${why}。` : '',
    rich_text: `<h3>一、市场回顾</h3><p>本周${field}市场<strong>${mood}</strong>。${why}。</p>
<table><tr><th>指标</th><th>本周</th><th>周变化</th></tr><tr><td>主流报价（元/吨）</td><td>${price}</td><td>${change > 0 ? '+' : ''}${change}</td></tr><tr><td>坑口排队（车）</td><td>${random.whole(10, 180)}</td><td>${random.whole(-30, 30)}</td></tr></table>
<h3>二、后市判断</h3><p>${next}。</p>${leftover}<p>以上为个人观点，不构成交易建议。</p>`,
  }
}
