import { sensorsTrack } from './useSensors'

/** Records a tap as "click_name", with the name as a property too. */
export const trackButton = (name: string, properties: object = {}): Promise<void> =>
  sensorsTrack(name, { ...properties, button_name: name }, { category: 'click' })
