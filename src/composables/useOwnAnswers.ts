import { reactive } from 'vue'
import { currentReader } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'

type Questions<Answers> = { [Name in keyof Answers]: () => Promise<Answers[Name]> }

/**
 * What the back end knows of the signed-in user, each answer on its own. It stays until a newer one comes, and is gone
 * as soon as somebody else asks, or nobody is signed in. An answer that fails changes nothing.
 */
export function useOwnAnswers<Answers extends object>(questions: Questions<Answers>) {
  const answers = reactive<Partial<Answers>>({}) as Partial<Answers>
  const turns = new Map<keyof Answers, ReturnType<typeof createRequestSequence>>()
  let owner = ''

  async function askOne(name: keyof Answers): Promise<void> {
    const questionsAsked = turns.get(name) ?? createRequestSequence()
    turns.set(name, questionsAsked)
    const turn = questionsAsked.next()
    const asker = owner
    const answer = await questions[name]().catch(() => undefined)
    if (answer !== undefined && answer !== null && questionsAsked.current(turn) && asker === owner && asker === currentReader())
      answers[name] = answer
  }

  async function ask(...names: (keyof Answers)[]): Promise<void> {
    if (owner !== currentReader()) {
      owner = currentReader()
      for (const name in answers)
        delete answers[name]
    }
    if (owner)
      await Promise.all((names.length ? names : Object.keys(questions) as (keyof Answers)[]).map(askOne))
  }

  return { answers, ask }
}
