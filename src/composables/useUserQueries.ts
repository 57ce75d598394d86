import { reactive } from 'vue'
import { currentAccount } from '@/platform'
import { useLatest } from './useLatest'

type Questions<Answers> = { [Name in keyof Answers]: () => Promise<Answers[Name]> }

/**
 * Data about the signed-in user, each part loaded by a request of its own. It stays until a newer response arrives, also when a
 * request fails. `ask` clears it first if another user or company is signed in by then, or nobody.
 */
export function useUserQueries<Answers extends object>(questions: Questions<Answers>) {
  const all = Object.keys(questions) as (keyof Answers)[]
  const latest = new Map(all.map(name => [name, useLatest<Answers[keyof Answers]>()]))
  let owner = ''

  async function ask(...names: (keyof Answers)[]): Promise<void> {
    if (owner !== currentAccount()) {
      owner = currentAccount()
      latest.forEach(({ set }) => set(undefined))
    }
    const askOne = (name: keyof Answers) => latest.get(name)!.load(async () => {
      const answer = await questions[name]()
      return owner === currentAccount() ? answer : undefined
    }).catch(() => {})
    if (owner)
      await Promise.all((names.length ? names : all).map(askOne))
  }

  return { answers: reactive(Object.fromEntries([...latest].map(([name, { value }]) => [name, value]))) as Partial<Answers>, ask }
}
