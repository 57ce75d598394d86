import { pictures } from '../../drawings'
import { mapForSale } from '../../drawings/maps'
import { laboratoryReport } from '../../drawings/documents'
import { assay } from './laboratory'
import { mines } from './mines'
import { miningAreas } from './mining-areas'
import { products } from './products'

/** "map/ordos-1.jpg": a printed map of ordos, yulin, xinjiang, roads or railways, or one on a phone. */
pictures.set('map', (path, random) => mapForSale(path, random, [...mines.all(), ...miningAreas]))

/** "report/inspection-10010.jpg": the assay of that product. */
pictures.set('report', (path, random) => {
  const product = products.get(path.match(/\d+/)?.[0]) ?? products.all()[0]!
  return laboratoryReport(random, product.moisture_value, assay(product))
})
