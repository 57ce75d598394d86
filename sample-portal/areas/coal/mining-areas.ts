export type Region = '内蒙' | '陕西' | '山西' | '新疆'

/** Where coal comes from. The name is part of the district's, so that a freight route's start can be found by it. */
export interface MiningArea {
  name: string
  region: Region
  province: string
  city: string
  district: string
  longitude: number
  latitude: number
  coking?: boolean
  /** Price level at the pit: the farther from the users of coal, the lower. */
  level: number
}

const area = (region: Region, province: string, city: string, level: number, list: [string, string, number, number][], coking = false): MiningArea[] =>
  list.map(([name, district, longitude, latitude]) => ({ name, region, province, city, district, longitude, latitude, level, coking }))

export const miningAreas: MiningArea[] = [
  ...area('内蒙', '内蒙古自治区', '鄂尔多斯市', 0.96, [
    ['东胜', '东胜区', 109.99, 39.81],
    ['伊金霍洛', '伊金霍洛旗', 109.83, 39.42],
    ['准格尔', '准格尔旗', 110.93, 39.78],
    ['达拉特', '达拉特旗', 109.86, 40.1],
    ['乌审', '乌审旗', 109.03, 38.66],
    ['鄂托克', '鄂托克旗', 107.6, 39.25],
  ]),
  ...area('陕西', '陕西省', '榆林市', 1, [
    ['神木', '神木市', 110.38, 38.95],
    ['府谷', '府谷县', 110.83, 39.13],
    ['榆阳', '榆阳区', 109.62, 38.45],
    ['横山', '横山区', 109.3, 37.98],
  ]),
  ...area('陕西', '陕西省', '延安市', 1.03, [['子长', '子长市', 109.68, 37.15]]),
  ...area('山西', '山西省', '大同市', 1.04, [['云冈', '云冈区', 113.08, 40.0]]),
  ...area('山西', '山西省', '朔州市', 1.02, [['平鲁', '平鲁区', 112.2, 39.53]]),
  ...area('山西', '山西省', '吕梁市', 1.05, [['柳林', '柳林县', 110.88, 37.42]], true),
  ...area('山西', '山西省', '临汾市', 1.05, [['乡宁', '乡宁县', 110.85, 35.98]], true),
  ...area('新疆', '新疆维吾尔自治区', '昌吉回族自治州', 0.5, [
    ['吉木萨尔', '吉木萨尔县', 89.1, 44.6],
    ['奇台', '奇台县', 90.1, 44.55],
  ]),
  ...area('新疆', '新疆维吾尔自治区', '哈密市', 0.58, [
    ['伊州', '伊州区', 92.6, 43.1],
    ['伊吾', '伊吾县', 94.95, 43.75],
  ]),
]

/** The region with whose name a text begins: "内蒙" for "内蒙矿区". */
export const regionIn = (text: string): Region | undefined =>
  (['内蒙', '陕西', '山西', '新疆'] as const).find(region => text.startsWith(region))
