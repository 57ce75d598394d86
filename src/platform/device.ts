import type { Stop } from './lifetime'

export interface Device { os: 'android' | 'ios' | 'other'; osVersion: string; brand: string; model: string; id: string; appId: string; appVersion: string; carrier: string }
export declare function readDevice(): Device
export declare function networkType(): Promise<string>
export declare function whenNetworkChanges(run: (connected: boolean) => void): Stop
export declare function whenKeyboardMoves(run: (height: number) => void): Stop
export declare function takeLaunchArguments(): string
export declare function closeSplash(): void
export declare function restartApp(): void
export function quitApp(): void {}
export declare function dial(number: string): Promise<void>
export declare function copyText(text: string): Promise<boolean>
export declare function askPermission(request: { names: string; title: string; text: string }): Promise<boolean>
export declare function openAppSettings(): void
