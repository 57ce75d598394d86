export * from './plans'
export * from './purchase-flow'
export * from './refunds'
