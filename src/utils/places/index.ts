export * from './current-place'
export * from './navigate'
export type * from './picked-place'
export * from './place-list'
