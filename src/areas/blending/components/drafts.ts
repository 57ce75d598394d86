import type { BlendingCoalSource, BlendingDemand, BlendType } from '@/api/records/blending'
import { readDraft, removeStored, writeDraft } from '@/platform'

export interface BlendingDraft {
  type: BlendType
  /** In milliseconds since 1970. */
  updatedAt: number
  /** 2 when it was left while choosing coals for a demand. */
  step: 1 | 2
  demandState?: BlendingDemand
  calorificStep?: number
  sulfurMax?: string
  coalSourceList: BlendingCoalSource[]
}

declare module '@/platform/storage' {
  interface StoredValues {
    coalBlendingDemandDraft: BlendingDraft
    coalBlendingHaveDraft: BlendingDraft
  }
}

export const blendingDraftKeys = { demand: 'coalBlendingDemandDraft', have: 'coalBlendingHaveDraft' } as const

/** Null where the signed-in user left none. */
export function readBlendingDraft(kind: BlendType): BlendingDraft | null {
  const draft = readDraft(blendingDraftKeys[kind])
  return typeof draft === 'object' ? draft : null
}

export const writeBlendingDraft = (kind: BlendType, draft: BlendingDraft, owner?: string): boolean => writeDraft(blendingDraftKeys[kind], draft, owner)

export const removeBlendingDraft = (kind: BlendType): void => removeStored(blendingDraftKeys[kind])
