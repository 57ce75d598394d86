/** A dictionary, or an option in one. `nodes` are the options below it. */
export interface DictionaryEntry {
  dictionary_name: string
  dictionary_code: string
  dictionary_param?: string
  nodes?: DictionaryEntry[]
}
