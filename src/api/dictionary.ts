import { client } from './client'
import { defineService, post } from './service'

export const dictionaryApi = defineService(client, {
  getDictItemList: post('/goods/basicsdict/get_dict_item_list'),
  getOneBaseDictionary: post('/baseDictionary/get_one_baseDictionary'),
  getOneTradeDictionary: post('/tradeDictionary/get_one_tradeDictionary'),
  getDictionaryCondition: post('/tradeDictionary/get_dictionary_condition'),
})
