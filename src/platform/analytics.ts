export interface AnalyticsPlugin { initSDK(settings: object): void; track(event: string, properties: object): void; flush?(): void }
export declare function loadAnalytics(): Promise<AnalyticsPlugin | undefined>
