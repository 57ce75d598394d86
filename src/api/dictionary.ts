import { client } from './client'
import type { DictionaryEntry } from './records/dictionaries'
import { defineService, post } from './service'

export const dictionaryApi = defineService(client, {
  getOneBaseDictionary: post<{ dictionary_code: string }, DictionaryEntry[]>('/baseDictionary/get_one_baseDictionary'),
  getOneTradeDictionary: post<{ dictionary_code: string }, DictionaryEntry[]>('/tradeDictionary/get_one_tradeDictionary'),
  getDictionaryCondition: post<{ dictionary_code_list: string[] }, DictionaryEntry[]>('/tradeDictionary/get_dictionary_condition'),

  // Operations that no page uses yet. The sample back end may lack them.
  getDictItemList: post('/goods/basicsdict/get_dict_item_list'),
})
