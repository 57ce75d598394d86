import type { BlendingCoalSource, BlendingDemand, BlendType } from '@/api/records/blending'
import { readSealedDraft } from '@/platform'

export interface BlendingDraft {
  type: BlendType
  /** In milliseconds since 1970. */
  updatedAt: number
  /** The step at which the user continues. 2: the demand is finished, and the user chooses coals for it. */
  step: 1 | 2
  demandState?: BlendingDemand
  calorificStep?: number
  sulfurMax?: string
  coalSourceList: BlendingCoalSource[]
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** Both drafts are encrypted. */
    coalBlendingDemandDraft: string
    coalBlendingHaveDraft: string
  }
}

export const blendingDraftKeys = { demand: 'coalBlendingDemandDraft', have: 'coalBlendingHaveDraft' } as const

export const readBlendingDraft = (kind: BlendType): Promise<BlendingDraft | undefined> => readSealedDraft<BlendingDraft>(blendingDraftKeys[kind])
