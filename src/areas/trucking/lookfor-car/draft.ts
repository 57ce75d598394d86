import type { Ref } from 'vue'
import { onScopeDispose } from 'vue'
import type { TransportPriceType } from '@/api/records/trucking'
import { readDraft, readSealedDraft, removeStored, writeSealedDraft } from '@/platform'
import type { AddressDraft, CargoDraft, RequestForm } from './request'
import { newForm } from './request'

/** Each part as earlier versions kept it, for everybody to read. */
interface OldDraft {
  unload1: AddressDraft
  unload2: AddressDraft
  cargoInformation: CargoDraft
  transport_price: string
  transport_price_type: TransportPriceType
  /** What stands beside the other kind. */
  other_price: string
  settlementType: string
  settlementTime: string
}

declare module '@/platform/storage' {
  interface StoredValues extends OldDraft {
    /** Sealed. */
    truckRequest: string
  }
}

declare module '@/platform/events' {
  /** A part of the request was confirmed. */
  interface AppEvents {
    cargoInfo: CargoDraft
    unload1: AddressDraft
    unload2: AddressDraft
  }
}

const oldKeys = ['cargoInformation', 'unload1', 'unload2', 'transport_price', 'transport_price_type', 'other_price', 'settlementType', 'settlementTime'] as const

export async function takeOldDraft(): Promise<void> {
  const old: Partial<OldDraft> = Object.fromEntries(oldKeys.flatMap(key => readDraft(key) === undefined ? [] : [[key, readDraft(key)]]))
  if (!Object.keys(old).length)
    return
  const { unload1: load, unload2: unload, cargoInformation: cargo, transport_price_type: priceType = '一口价', transport_price = '', other_price = '', settlementType = '', settlementTime = '' } = old
  const prices = { 一口价: other_price, 可议价: other_price, [priceType]: transport_price }
  oldKeys.forEach(removeStored)
  await writeSealedDraft('truckRequest', { load, unload, cargo, priceType, prices, settlementType, settlementTime })
}

/** The form on its page. When the session ends it stays there, while nobody may open its draft. */
let shown: Readonly<Ref<RequestForm>> | undefined

export function showRequest(form: Readonly<Ref<RequestForm>>): void {
  shown = form
  onScopeDispose(() => shown = shown === form ? undefined : shown)
}

/** What is filled in so far, for the pages that ask for a part of it. */
export async function openRequest(): Promise<RequestForm> {
  await takeOldDraft()
  return await readSealedDraft<RequestForm>('truckRequest') ?? JSON.parse(JSON.stringify(shown?.value ?? newForm()))
}

/** The form takes the part by its event as well, if it is open. */
export const keepInRequest = async (part: Partial<RequestForm>): Promise<void> => writeSealedDraft('truckRequest', { ...await openRequest(), ...part })
