import type { Ref } from 'vue'
import { onScopeDispose } from 'vue'
import type { TransportPriceType } from '@/api/records/trucking'
import { readDraft, readSealedDraft, removeStored, writeSealedDraft } from '@/platform'
import type { AddressDraft, CargoDraft, RequestForm } from './request'
import { newForm } from './request'

/** The parts of the draft, as earlier versions stored them, without encryption. */
interface OldDraft {
  unload1: AddressDraft
  unload2: AddressDraft
  cargoInformation: CargoDraft
  transport_price: string
  transport_price_type: TransportPriceType
  /** The price of the type that isn't chosen. */
  other_price: string
  settlementType: string
  settlementTime: string
}

declare module '@/platform/storage' {
  interface StoredValues extends OldDraft {
    /** Encrypted. */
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

export async function migrateOldDraft(): Promise<void> {
  const old: Partial<OldDraft> = Object.fromEntries(oldKeys.flatMap(key => readDraft(key) === undefined ? [] : [[key, readDraft(key)]]))
  if (!Object.keys(old).length)
    return
  const { unload1: load, unload2: unload, cargoInformation: cargo, transport_price_type: priceType = '一口价', transport_price = '', other_price = '', settlementType = '', settlementTime = '' } = old
  const prices = { 一口价: other_price, 可议价: other_price, [priceType]: transport_price }
  oldKeys.forEach(removeStored)
  await writeSealedDraft('truckRequest', { load, unload, cargo, priceType, prices, settlementType, settlementTime })
}

/** The form that is open. It is needed after the session has ended, when the form is still there but its draft can't be read. */
let shown: Readonly<Ref<RequestForm>> | undefined

export function showRequest(form: Readonly<Ref<RequestForm>>): void {
  shown = form
  onScopeDispose(() => shown = shown === form ? undefined : shown)
}

/** The request as filled in so far, for the pages where its parts are edited. */
export async function openRequest(): Promise<RequestForm> {
  await migrateOldDraft()
  return await readSealedDraft<RequestForm>('truckRequest') ?? JSON.parse(JSON.stringify(shown?.value ?? newForm()))
}

/** Stores a part in the draft. An open form gets the part by an event, which the caller emits. */
export const keepInRequest = async (part: Partial<RequestForm>): Promise<void> => writeSealedDraft('truckRequest', { ...await openRequest(), ...part })
