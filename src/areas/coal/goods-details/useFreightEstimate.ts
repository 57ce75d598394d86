import type { ShallowRef } from 'vue'
import { computed, shallowRef, watch } from 'vue'
import { goodsApi } from '@/api/goods'
import type { FreightEstimate, GoodsItem } from '@/api/records/goods'
import type { AddressWithRegion } from '@/utils/buying'

/** The estimated freight per ton to the chosen address. Undefined until it is loaded. */
export function useFreightEstimate(goods: Readonly<ShallowRef<GoodsItem | undefined>>, address: Readonly<ShallowRef<AddressWithRegion | undefined>>) {
  const freightEstimate = shallowRef<FreightEstimate>()
  const freightApplies = computed(() => /块煤|籽煤/.test(goods.value?.product_type ?? ''))

  watch([() => goods.value?.id, () => address.value?.id, () => address.value?.region], async (_now, _before, onCleanup) => {
    freightEstimate.value = undefined
    if (!goods.value?.id || !freightApplies.value || !address.value)
      return
    let isOver = false
    onCleanup(() => isOver = true)
    const { province = '', city = '', district = '', address: dest_address = '' } = address.value
    const answer = await goodsApi.estimateFreight({
      goods_id: goods.value.id,
      dest_province: province,
      dest_city: city,
      dest_district: district,
      dest_address,
    }).catch(error => console.warn('No freight estimate', error))
    if (!isOver)
      freightEstimate.value = answer?.data?.matched ? answer.data : { matched: false }
  }, { immediate: true })

  return { freightEstimate, freightApplies }
}
