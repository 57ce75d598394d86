export * from './plans'
export * from './refunds'
export * from './road'
