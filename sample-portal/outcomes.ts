import { control } from './control'
import { collection } from './records'

/**
 * Lets people choose at /control how something turns out, until they choose again. The first choice is the default:
 *
 *   const outcomeOf = outcomes('称重', { 过磅: ['正常', '超载', '磅房停电'] })
 *   if (outcomeOf('过磅') === '超载') …
 */
export function outcomes<const Choices extends Record<string, readonly [usual: string, ...others: string[]]>>(group: string, choices: Choices) {
  const chosen = collection<{ id: string; outcome: string }>(`outcomes: ${group}`, () =>
    Object.entries(choices).map(([id, [usual]]) => ({ id, outcome: usual })))

  control(group, {
    rows: () => chosen.all(),
    title: one => one.id,
    state: one => one.outcome,
    actions: Object.fromEntries([...new Set(Object.values(choices).flat())].map(outcome => [outcome, {
      when: (one: { id: string; outcome: string }) => one.outcome !== outcome && choices[one.id]!.includes(outcome),
      run: (one: { id: string }) => chosen.change(one.id, { outcome }),
    }])),
  })

  return <Name extends keyof Choices & string>(name: Name): Choices[Name][number] => chosen.get(name)!.outcome
}
