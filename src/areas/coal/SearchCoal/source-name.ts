import type { CoalSourceEntity } from '@/api/records/coal-sources'

/** What a source is called on the screen: the back end doesn't know a short name of every one. */
export const sourceName = ({ station_name, short_name, show_name, name }: CoalSourceEntity): string => station_name || short_name || show_name || name || ''
