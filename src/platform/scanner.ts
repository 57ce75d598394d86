export declare function scan(options?: { onlyCamera?: boolean; formats?: readonly number[] }): Promise<string | undefined>
