/** The rules of buying: which specification, at which price, by which store, and the order that comes of it. */
export * from './addresses'
export * from './order'
export * from './prices'
export * from './specifications'
export * from './store-rules'
