import type { Stop } from './lifetime'

export interface Push {
  clientId(): Promise<string>
  whenMessage(run: (message: { type: string; payload?: { path?: string; param?: string } }) => void): Stop
  clear(): void
}
