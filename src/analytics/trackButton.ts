import { sensorsTrack } from './useSensors'

/** Records a tap under "click_" and the name. The name is a property, too. */
export const trackButton = (name: string, properties: object = {}): Promise<void> =>
  sensorsTrack(name, { ...properties, button_name: name }, { category: 'click' })
