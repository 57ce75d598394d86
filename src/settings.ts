/**
 * Addresses, numbers and names that an installation may change.
 * In development and tests all addresses lead to the sample back end, which answers on the app's own port.
 */

/** True in development and tests, which use the sample back end and the simulated phone. */
export const isSample = import.meta.env.MODE !== 'production'

const own = isSample ? `${location.origin}/sample` : ''

/**
 * The three servers of the buyer portal. Each address ends in /buyer_portal. If a server has the same host as the app, the host
 * can be left out. The production build sends the user's token only over https or to a server on the same machine. If there is
 * only one server, enter it three times: users can switch between the servers, and their token is sent to the one they choose.
 */
export const apiServerBases = {
  test: isSample ? `${own}/test/buyer_portal` : 'https://test-portal.kalvora.example/buyer_portal',
  uat: isSample ? `${own}/uat/buyer_portal` : 'http://uat-portal.kalvora.example/buyer_portal',
  prod: isSample ? `${own}/prod/buyer_portal` : 'https://portal.kalvora.example/buyer_portal',
}

/** Which server a started app uses: "prod", or anything else for the test server. */
export const appEnvironment: string = 'prod'
export const firstApiBase = apiServerBases[appEnvironment === 'prod' ? 'prod' : 'test']

/** The server for the version check and for the page of a single video, whichever server is chosen. */
export const productionApiBase = apiServerBases.prod

/** The object store with the pictures and videos; ends in "/". */
export const ossBaseUrl = isSample ? `${own}/media/` : 'https://media.kalvora.example/'

/** The web site that shared links lead to. */
export const shareWebBase = isSample ? `${own}/share` : 'https://share.kalvora.example'

/** The web sites that may show the app's videos and articles, if a link names one of them. */
export const trustedWebBases: readonly string[] = [shareWebBase]

/** Fixed pictures of the app's design. */
export const imageCdnBase = isSample ? `${own}/media/design/` : 'https://cdn.kalvora.example/'

/** The web page that a shared mini-program card opens where WeChat is too old for mini programs. Some cards have their own. */
export const shareCardFallbackUrl = shareWebBase

/** The site with the agreements that a user consents to. */
export const agreementSiteBase = isSample ? `${own}/agreements` : 'https://agreements.kalvora.example'

/** The web page of a seller's store. */
export const storePageAddress = `${shareWebBase}/#/pages/store/storeH5`

/** Where an update comes from when the version check names no package. */
export const updatePackageUrl = isSample ? `${own}/update/kalvora.wgt` : 'https://download.kalvora.example/kalvora.wgt'

/** The page that drivers open by scanning the code of a load. */
export const cargoPageAddress = isSample ? `${own}/share/source` : 'https://download.kalvora.example/source'

/** The server that collects the analytics events. */
export const analyticsEndpoint = isSample ? `${own}/ghost-sa/bv` : 'https://collect.kalvora.example/ghost-sa/bv'

/**
 * The web page with a map of all coal sources; ends in "/". It gets the phone's position in a message
 * `{ name: 'receiveLocation', data }`, because the app can't call functions in a page of another site.
 */
export const coalMapBase = isSample ? `${own}/coal-map/` : 'https://map.kalvora.example/'

/** Map tiles in the usual {z}/{x}/{y} form, drawn in GCJ-02. */
export const mapTiles = isSample ? `${own}/tiles/{z}/{x}/{y}.svg` : 'https://tiles.kalvora.example/{z}/{x}/{y}.png'

/** Where a map opens before a place is known. */
export const defaultMapPoint = { latitude: 39.608, longitude: 109.781 }

/** The company's WeChat mini program. */
export const miniProgramId = 'gh_kalvora'

/** The enterprises that the app shows in colours of their own, in the order of `enterpriseThemes`. */
export const enterpriseThemeIds: readonly (number | string)[] = isSample ? Array.from({ length: 10 }, (_, i) => 11001 + i) : []

/** Ten digits for dialling. `formatHotline` formats them for display. */
export const serviceHotline = '4000000000'
export const onboardingServicePhone = '4000000000'

/** The contacts for users who look for trucks and have no contact person of their own. */
export const truckServicePhones = ['15400001006', '15400001007']

/** The contacts that the beginners' guide shows, by region. */
export const regionalContacts = {
  '吉林（吉林市、白城市、四平市）': '15400001001',
  '内蒙（赤峰，通辽，兴安盟等）': '15400001002',
  '辽宁（辽宁所有市）': '15400001003',
  '山东（东营市、潍坊市、滨州市、日照市、烟台市等）': '15400001004',
}

export const companyEmail = 'service@kalvora.example'

/** The company's locations. Each address has two lines. */
export const companyPlaces = {
  park: { placeName: 'Brenvik煤炭产业园', address: ['内蒙古自治区鄂尔多斯市', '东胜区罕台镇物流大道1号'], latitude: 39.7892, longitude: 109.8735 },
  office: { placeName: 'Brenvik集团', address: ['内蒙古自治区鄂尔多斯市', '东胜区天骄路88号'], latitude: 39.8176, longitude: 110.0093 },
  inspection: { placeName: '煤质检测中心', address: ['内蒙古自治区鄂尔多斯市', '东胜区罕台镇物流大道3号'], latitude: 39.7901, longitude: 109.8752 },
}

export const inspectionPhone = '15400001005'

/** A QR code for downloading the app. */
export const appDownloadCode = `${imageCdnBase}extension-code/qr-download.png`

/** The company that is responsible for the app, and the app's registration number. */
export const companyName = '内蒙古Brenvik科技有限公司'
export const filingNumber = '蒙ICP备00000000号-1A'
