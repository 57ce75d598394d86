import type { GoodsItem, LaboratoryReport } from '@/api/records/goods'
import { valueOrUnknown } from '@/utils/text'

/** Further values of a report, which are shown when the user expands the card. */
const furtherValues = [
  ['空气干燥基全硫St,ad（%）', 'r_st_ad'],
  ['空气干燥基挥发分Vad（%）', 'r_vad'],
  ['空气干燥基灰分Aad（%）', 'r_aad'],
  ['空气干燥基水分Mad（%）', 'r_mad'],
  ['干燥基灰分Ad（%）', 'r_ad'],
  ['干燥基挥发分Vd（%）', 'r_vd'],
  ['干燥无灰基挥发分Vdaf（%）', 'r_vdaf'],
  ['空气干燥基固定碳FCad（%）', 'r_fcad'],
  ['干燥基固定碳FCd（%）', 'r_fcd'],
  ['干燥基全硫St,d（%）', 'r_st_d'],
  ['收到基高位发热量Qgr,ar（Kcal/kg）', 'r_qgr_ar'],
  ['气干燥基高位发热量Qgr,ad（Kcal/kg）', 'r_qgr_ad'],
  ['干燥基高位发热量Qgr,d（Kcal/kg）', 'r_qgr_d'],
  ['焦渣特征CRC（1 - 8）', 'r_crc'],
  ['哈氏可磨指数HGI', 'r_hgi'],
  ['粘结指数G', 'r_g'],
  ['灰熔点AFT（℃）', 'r_aft'],
] as const

type Row = [name: string, value: unknown]

/** The rows of 化验指标, the most important ones first. */
export function readAssay(goods: Partial<GoodsItem>, report: LaboratoryReport = {}, isWhole = false): [name: string, value: string][] {
  const bond: Row = ['粘结指数（%）', goods.bond_value]
  const rows: Row[] = [
    ...goods.product_type === '焦煤' ? [bond] : [],
    ['收到基低位发热量Qnet,ar（Kcal/kg）', report.r_qnet_ar],
    ['收到基全硫St,ar（%）', report.r_st_ar],
    ['收到基挥发分Var（%）', report.r_var],
    ['全水分Mt（%）', goods.moisture_value],
    ['收到基灰分Aar（%）', report.r_aar],
    ...isWhole ? furtherValues.map(([name, key]): Row => [name, report[key]]) : [],
  ]
  return rows.map(([name, value]) => [name, valueOrUnknown(value, '', '-')])
}
