/*
 * Serves the sample legal texts to which the app links, as plain web pages. The last part of the
 * address picks an entry from one table, and the handler turns its sections into headings and
 * paragraphs, followed by links to the other entries. Adding an entry to the table is enough to
 * publish it and have it linked from the rest.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { webPage } from '../../web/page'

interface Agreement {
  title: string
  /**
   * The first string is the heading and the others are paragraphs, so a section may have any
   * number of them.
   */
  sections: [heading: string, ...paragraphs: string[]][]
}

/** By the last part of the address to which the app links. */
const agreements: Record<string, Agreement> = {
  'index3.html': {
    title: 'Kalvora用户服务协议',
    sections: [
      ['一、服务内容', 'Kalvora为煤炭买家提供行情报价、找煤、下单、付款、运输和交流等信息服务。平台展示的价格由商家和采集人员提供，成交价格以双方确认的订单为准。'],
      ['二、账户', '您使用手机号注册和登录，未注册的手机号在首次登录时自动注册。', '请妥善保管手机和验证码。以您的账户进行的下单、确认和付款，视为您本人的操作。'],
      ['三、交易规则', '下单后由商家确认货源和价格。商家确认前您可以取消订单；确认后如需变更，请与商家协商。', '提货吨数以双方认可的过磅单为准，多退少补。'],
      ['四、用户行为', '请勿发布虚假货源、虚假价格或与煤炭无关的广告，请勿骚扰其他用户。违反约定的账户可能被限制发布或停止服务。'],
      ['五、责任范围', '因矿方停产、道路管制、天气等原因造成的延误，平台将协助双方处理，但不承担由此产生的损失。'],
      ['六、协议变更', '协议更新后会在应用内公布。继续使用服务即表示您接受更新后的协议。'],
    ],
  },
  'index2.html': {
    title: 'Kalvora隐私政策',
    sections: [
      ['一、我们收集的信息', '注册登录：手机号。', '店铺注册：身份证、营业执照照片及其识别结果、经营地址。', '下单和运输：收货人、收货地址、车牌号和过磅单。'],
      ['二、我们如何使用', '上述信息只用于完成您发起的服务，例如核实店铺、派车、付款和开具发票。'],
      ['三、设备权限', '定位用于计算到厂运费和查找附近货源；相机和相册用于上传证件、单据和头像；电话用于拨打您选择的号码。您可以随时在系统设置中关闭这些权限。'],
      ['四、信息共享', '商家和司机只会看到履行订单所必需的信息。未经您同意，我们不会向其他第三方提供您的个人信息。'],
      ['五、保存与删除', '您可以在“账户与安全”中注销账户。注销后，除法律要求保留的交易记录外，我们将删除您的个人信息。'],
      ['六、联系我们', '对隐私政策有任何疑问，请拨打400-0000-000。'],
    ],
  },
  'member-companyApi.html': {
    title: 'Kalvora会员服务协议',
    sections: [
      ['一、会员权益', '会员在有效期内可查看完整的行情报价、运价和指数。车流实况会员可查看矿区路口的实时画面。'],
      ['二、有效期', '会员自付款成功时生效。有效期内续费的，新的期限接在原期限之后。'],
      ['三、自动续费', '选择连续包年的用户，到期前一天将自动扣费。您可以随时在微信的扣费服务中关闭自动续费。'],
      ['四、退款', '付款后7天内未使用会员权益的，可以申请退款，款项原路退回。'],
    ],
  },
  'merchant-privacy.html': {
    title: 'Kalvora商家隐私政策',
    sections: [
      ['一、我们收集的信息', '注册企业（煤厂）时填写的名称、经营地址和联系方式，以及完善资料时上传的证件照片。'],
      ['二、信息的展示', '企业名称、经营地区和认证标识向其他用户展示。证件号码和证件照片不会公开，营业执照除外。'],
      ['三、您的权利', '您可以随时在“店铺信息”中查看和修改企业资料。'],
    ],
  },
  'certified-companyApi.html': {
    title: 'Kalvora认证服务协议',
    sections: [
      ['一、认证条件', '申请认证的企业需提交真实有效的营业执照和法人身份证，并保持信息一致。'],
      ['二、认证权益', '认证企业拥有专属标识，发布的消息优先展示，不限发布数量。'],
      ['三、期限与费用', '认证按年购买，自付款成功之日起计算。企业信息变更后需重新提交资料。'],
      ['四、取消认证', '提供虚假资料或严重违反平台规则的企业，平台有权取消其认证，已付费用不予退还。'],
    ],
  },
}

const site = new Hono()

site.get('/agreements/:page', (c) => {
  const agreement = agreements[c.req.param('page')]
  // The table's type promises an Agreement for every key, but a name that matches nothing gives
  // undefined at run time.
  if (!agreement)
    return c.html(webPage('没有这个页面', html`<h1>没有这个页面</h1>`), 404)
  const { title, sections } = agreement
  // The html tag escapes the strings put into it and leaves nested html results as they are. The
  // links at the end hold just the page name, so the browser resolves them beside the current
  // page, whatever path the site is mounted under.
  return c.html(webPage(title, html`<h1>${title}</h1>
    <small>样例文本，仅用于演示</small>
    ${sections.map(([heading, ...paragraphs]) => html`<h2>${heading}</h2>${paragraphs.map(text => html`<p>${text}</p>`)}`)}
    <h2>相关协议</h2>
    ${Object.entries(agreements).filter(([, other]) => other !== agreement).map(([page, { title }]) => html`<p><a href="${page}">${title}</a></p>`)}`))
})

export default site
