/** What requests for lorries, loads on the carriers' platform and their trips have in common. */
export * from './cargo-source'
export * from './codes'
export * from './shipper-wallet'
export * from './statuses'
export * from './terms'
