export interface LocalFile { path: string; name: string; size: number; width?: number; height?: number; seconds?: number }
export declare function pickPictures(options?: { count?: number; from?: 'camera' | 'album' }): Promise<LocalFile[]>
export declare function pickVideo(options?: { from?: 'camera' | 'album'; seconds?: number }): Promise<LocalFile | undefined>
export declare function showPictures(urls: readonly string[], options?: { start?: number; whenPressed?(index: number): void }): Promise<void>
export declare function pictureSize(url: string): Promise<{ width: number; height: number }>
export declare function makeFile(data: Blob | string, name: string): Promise<LocalFile>
export declare function download(url: string, progress?: (percent: number) => void): Promise<LocalFile>
export declare function upload(url: string, path: string, fields: Record<string, string>, progress?: (percent: number) => void): Promise<number>
export declare function saveToAlbum(path: string): Promise<void>
export declare function keepFile(path: string): Promise<string>
export declare function dropFile(path: string): void
export declare function exportFile(path: string, name: string): Promise<string>
export declare function viewDocument(path: string, type: string): Promise<void>
