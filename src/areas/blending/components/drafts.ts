import type { BlendingCoalSource, BlendingDemand, BlendType } from '@/api/records/blending'
import { readSealedDraft } from '@/platform'

export interface BlendingDraft {
  type: BlendType
  /** In milliseconds since 1970. */
  updatedAt: number
  /** 2 if the user had already finished the demand. */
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

/** The draft of the signed-in user. */
export const readBlendingDraft = (kind: BlendType): Promise<BlendingDraft | undefined> => readSealedDraft<BlendingDraft>(blendingDraftKeys[kind])
