import type { LaboratoryReport } from '@/api/records/goods'
import { Random } from '../../random'
import type { Product } from './products'

/**
 * A full assay of a coal. Some values are given on several bases: as received (ar), air dried (ad), dry (d), dry without
 * ash (daf). The bases differ by the water and ash that they leave out.
 */
export function assay(product: Product): LaboratoryReport {
  const random = new Random(`assay ${product.id}`)
  const water = product.moisture_value
  const driedWater = random.number(1.5, Math.min(6, water - 1))
  const toDried = (100 - driedWater) / (100 - water)
  const toDry = 100 / (100 - water)
  const round = (value: number, decimals = 2) => Number(value.toFixed(decimals))
  const { calorific_value: heat, sulfur_value: sulfur, ash_value: ash, volatilize_value: volatile } = product
  const upper = heat + 6 * water + 215
  const fixedCarbon = 100 - water - ash - volatile
  return {
    r_qnet_ar: heat,
    r_st_ar: sulfur,
    r_var: volatile,
    r_aar: ash,
    r_st_ad: round(sulfur * toDried),
    r_vad: round(volatile * toDried),
    r_aad: round(ash * toDried),
    r_mad: driedWater,
    r_ad: round(ash * toDry),
    r_vd: round(volatile * toDry),
    r_vdaf: round(volatile * 100 / (100 - water - ash)),
    r_fcad: round(fixedCarbon * toDried),
    r_fcd: round(fixedCarbon * toDry),
    r_st_d: round(sulfur * toDry),
    r_qgr_ar: round(upper, 0),
    r_qgr_ad: round(upper * toDried, 0),
    r_qgr_d: round(upper * toDry, 0),
    r_crc: product.bond_value ? random.whole(5, 7) : random.whole(2, 3),
    r_hgi: random.whole(52, 78),
    r_g: product.bond_value ?? 0,
    r_aft: random.whole(112, 145) * 10,
  }
}
