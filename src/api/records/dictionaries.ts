/** A choice of the trade's dictionaries; its own choices are its nodes. */
export interface DictionaryEntry {
  dictionary_name: string
  dictionary_code: string
  dictionary_param?: string
  nodes?: DictionaryEntry[]
}
