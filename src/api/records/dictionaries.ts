/** An option in the trade's dictionaries. `nodes` are the options below it. */
export interface DictionaryEntry {
  dictionary_name: string
  dictionary_code: string
  dictionary_param?: string
  nodes?: DictionaryEntry[]
}
