export interface Point { latitude: number; longitude: number }
export declare function locate(system?: 'gcj02' | 'wgs84'): Promise<Point>
export declare function locationAccess(): Promise<'authorized' | 'denied' | 'undecided' | 'off'>
export declare function openOutside(link: string): void    // a map app, or the system's browser
