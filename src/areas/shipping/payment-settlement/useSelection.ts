import { computed, reactive } from 'vue'
import type { ComputedRef } from 'vue'
import type { SettlementWaybill } from '@/api/records/freight-network'
import { toast } from '@/platform'
import type { Choice } from './selection'
import { areAllSelected, isEligible, isSelectable, whyNotSelectable } from './selection'

/** The trips that the user has selected. Those that can't be selected any more don't count. */
export function useSelection(waybills: ComputedRef<readonly SettlementWaybill[]>, choice: ComputedRef<Choice>) {
  const ticked = reactive(new Set<string>())
  const selected = computed(() => waybills.value.filter(one => ticked.has(String(one.id)) && isEligible(one, choice.value)))
  const selectedIds = computed(() => new Set(selected.value.map(({ id }) => String(id))))
  const areAll = (list: readonly SettlementWaybill[] = []) => areAllSelected(list, selectedIds.value, choice.value)

  return {
    selected,
    selectedIds,
    areAll,
    /** Selects all of these trips, or unselects them if all are selected already. */
    tick(list: readonly SettlementWaybill[] = []) {
      const possible = list.filter(one => isSelectable(one, choice.value))
      if (!possible.length)
        return toast(whyNotSelectable(list[0], choice.value))
      const on = !areAll(list)
      possible.forEach(({ id }) => on ? ticked.add(String(id)) : ticked.delete(String(id)))
    },
    clear: () => ticked.clear(),
  }
}
