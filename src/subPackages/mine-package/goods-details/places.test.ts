import { expect, it } from 'vitest'
import { describePlace } from './places'

it.each([
  ['煤厂', '/subPackages/package-two/SearchCoal/details?coaltype=煤厂&id=7&search=false'],
  ['园区煤厂', '/subPackages/package-two/SearchCoal/park-detail?coaltype=煤厂&id=7'],
])('shares a %s by its own page of the mini program', (coal_factory_type, page) => {
  const { shareParam } = describePlace({ id: 7, type: '煤厂', short_name: '昀川煤厂', coal_factory_type })
  expect(shareParam.miniProgram.path).toBe(encodeURIComponent(page))
})
