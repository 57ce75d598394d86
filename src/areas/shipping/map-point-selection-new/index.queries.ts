/**
 * One empty parameter set, and one carrying a place as nested object.
 */
export default [
  {},
  { obj: { latitude: 39.608, longitude: 109.781, name: '东胜煤炭交易市场', address: '内蒙古自治区鄂尔多斯市东胜区铁西路' } },
]
