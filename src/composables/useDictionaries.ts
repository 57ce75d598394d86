import { ref, shallowRef } from 'vue'
import { dictionaryApi } from '@/api/dictionary'
import { toast } from '@/platform'

/**
 * The options that forms offer, by dictionary code. The lists are empty until they have loaded; the back end returns them in the
 * order of `codes`.
 */
export function useDictionaries<const Code extends string>(codes: readonly Code[], { whenLoaded = () => {} }: { whenLoaded?: () => void } = {}) {
  const options = shallowRef(Object.fromEntries(codes.map(code => [code, []])) as unknown as Record<Code, string[]>)
  const failed = ref(false)

  async function load(): Promise<void> {
    failed.value = false
    try {
      const { ok, msg, data } = await dictionaryApi.getDictionaryCondition({ dictionary_code_list: [...codes] })
      if (!ok) {
        failed.value = true
        return toast(msg || '获取数据失败')
      }
      options.value = Object.fromEntries(codes.map((code, place) =>
        [code, data?.[place]?.nodes?.map(({ dictionary_name }) => dictionary_name) ?? []])) as Record<Code, string[]>
      whenLoaded()
    }
    catch (error) {
      failed.value = true
      throw error
    }
  }
  void load()
  return { options, failed, load }
}
