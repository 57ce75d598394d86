import type { CoalSourceEntity } from '@/api/records/coal-sources'

/** The name of a source on the screen. Not every source has a short name. */
export const sourceName = ({ station_name, short_name, show_name, name }: CoalSourceEntity): string => station_name || short_name || show_name || name || ''
