/** Shared by truck requests, loads on the carriers' platform and their trips. */
export * from './cargo-source'
export * from './codes'
export * from './shipper-wallet'
export * from './statuses'
export * from './terms'
