import type { CoalSourceEntity, CoalSourceWord } from '@/api/records/coal-sources'
import { addQuery } from './url'

const folder = '/subPackages/mine-package/SearchCoal'

/** The detail page of a coal source. Without a type it is treated as a mine or yard. */
export function coalSourceUrl(type: CoalSourceWord | '', id: CoalSourceEntity['id']): string {
  switch (type) {
    case '园区':
      return addQuery(`${folder}/park-detail`, { coaltype: type, id })
    case '集运站':
      return addQuery(`${folder}/station-detail`, { coaltype: type, id, search: false })
    default:
      return addQuery(`${folder}/details`, { coaltype: type, id, search: false })
  }
}
