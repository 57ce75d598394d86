import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { ESLint } from 'eslint'
import { expect, it } from 'vitest'

it('finds unhandled promises and numbers that are compared as strings, in scripts and pages', async () => {
  const faults = `
const price: string = '9'
const bills: { tons?: string; time: string }[] = []
const read = async () => price
read()
void read()
console.log(price > '10', bills.filter(({ tons }) => tons! <= price), bills[0]!.time < '2027', price.length > 1)
`
  const project = mkdtempSync(join(tmpdir(), 'typed-rules-'))
  mkdirSync(join(project, 'src'))
  writeFileSync(join(project, 'tsconfig.json'), '{ "compilerOptions": { "strict": true, "types": [] }, "include": ["src"] }')
  writeFileSync(join(project, 'src/script.ts'), faults)
  writeFileSync(join(project, 'src/page.vue'), `<script setup lang="ts">${faults}</script>`)
  const found = await new ESLint({ cwd: project, overrideConfigFile: resolve('eslint.typed.config.js') }).lintFiles('src')
  rmSync(project, { recursive: true })
  const faultsOfBoth = ['5 ts/no-floating-promises', '7 numbers/no-string-comparison', '7 numbers/no-string-comparison']
  expect(found.map(({ messages }) => messages.map(({ ruleId, line, message }) => ruleId ? `${line} ${ruleId}` : message))).toEqual([faultsOfBoth, faultsOfBoth])
})
