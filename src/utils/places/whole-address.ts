interface Region { province: string; city: string; district: string }

export const regionOf = ({ province = '', city = '', district = '' }: Partial<Region>): string => province + city + district

/** The address without the region that it begins with, whole or in part. */
export function withoutRegion(address: string, { province = '', city = '', district = '' }: Partial<Region>): string {
  return [province, city, district].reduce((rest, part) => part && rest.startsWith(part) ? rest.slice(part.length) : rest, address)
}

/** Where a driver has to go, in one text. What the map knows as an address may begin with the region. */
export const wholeAddress = ({ address = '', ...region }: Partial<Region> & { address?: string }): string =>
  regionOf(region) + withoutRegion(address, region)
