import { readdirSync } from 'node:fs'
import antfu from '@antfu/eslint-config'
import { noNewFunctions } from './build/browser-support.js'

/** The layers of the app, from the bottom up. Apart from samples, no layer imports from those above it. */
const layers = [
  ['settings.ts'],
  ['platform'],
  ['api'],
  ['utils', 'analytics', 'composables'],
  ['app'],
  ['blocks'],
  ['components'],
  ['areas'],
  ['main.ts', 'page-files.ts'],
]

const downwardsOnly = layers.slice(0, -1).map((folders, level) => ({
  files: folders.map(folder => folder.endsWith('.ts') ? `src/${folder}` : `src/${folder}/**`),
  ignores: ['**/*.samples.vue'],
  rules: {
    'no-restricted-imports': ['error', {
      patterns: [{
        group: layers.slice(level + 1).flat().map(folder => `@/${folder.replace('.ts', '')}${folder.endsWith('.ts') ? '' : '/**'}`),
        message: 'Imports point downwards: this layer lies below the one it imports.',
      }],
    }],
  },
}))

const areas = readdirSync('src/areas')

/** Apart from samples, areas don't import each other, so that each can be changed on its own. */
const areasStandAlone = areas.map(area => ({
  files: [`src/areas/${area}/**`],
  ignores: ['**/*.samples.vue'],
  rules: {
    'no-restricted-imports': ['error', {
      patterns: [{
        group: ['@/main', '@/page-files', ...areas.filter(other => other !== area).flatMap(other => [`@/areas/${other}/**`, `**/../${other}/**`])],
        message: 'Areas never import each other: what two of them need belongs in src/components, or in src/blocks or src/utils if it has nothing to do with coal.',
      }],
    }],
  },
}))

/** The areas of the sample back end, from the bottom up. */
const domains = ['coal', 'accounts', 'membership', 'funds', 'prices', 'freight', 'orders', 'bulk', 'shipping', 'trucking', 'blending', 'community', 'news', 'home']

const domainsDownwardsOnly = domains.slice(0, -1).map((domain, level) => ({
  files: [`sample-portal/areas/${domain}/**`],
  rules: {
    'no-restricted-imports': ['error', {
      patterns: [{
        group: domains.slice(level + 1).map(higher => `../${higher}/**`),
        message: 'Imports point downwards: let the higher domain register itself, as `closingObstacles` in accounts/users.ts does.',
      }],
    }],
  },
}))

/** The tools of the sample back end may import nothing from its areas except types. */
const toolsBelowAreas = {
  files: ['sample-portal/**'],
  ignores: ['sample-portal/areas/**', 'sample-portal/server.ts', 'sample-portal/control-page{s.ts,/**}'],
  rules: {
    'ts/no-restricted-imports': ['error', {
      patterns: [{ group: ['**/areas/**'], allowTypeImports: true, message: 'Tools are a layer below the areas: let the area pass in what they need.' }],
    }],
  },
}

const oldBrowsers = {
  files: ['src/**'],
  ignores: ['**/*.test.ts', '**/*.samples.vue', 'src/platform/development/**'],
  plugins: { browsers: { rules: { 'no-new-functions': noNewFunctions } } },
  rules: { 'browsers/no-new-functions': 'error' },
}

/** Mistakes that can be recognised by their syntax. */
const commonMistakes = {
  files: ['src/**'],
  ignores: ['**/*.test.ts'],
  rules: {
    'no-restricted-syntax': ['error', 'TSEnumDeclaration[const=true]', 'TSExportAssignment', {
      selector: 'MemberExpression[property.name=/^to(ISOString|JSON)$/]',
      message: 'This gives the date in UTC, which is still yesterday in China until 8 a.m.: use `formatDateByPattern`.',
    }, {
      selector: 'CallExpression[callee.name="watch"] > ArrowFunctionExpression[async=true] AssignmentExpression[operator="="] AwaitExpression',
      message: 'The response to an earlier request may arrive last and replace the newest one: use `useRecord` with `watch`, or `useLatest`.',
    }],
  },
}

export default antfu({
  vue: true,
  typescript: true,
  formatters: false,
  markdown: false,
  ignores: ['public', 'dist', '.cache'],
  rules: {
    'antfu/consistent-chaining': 'off',
    'antfu/if-newline': 'off',
    'antfu/no-top-level-await': 'off',
    'antfu/top-level-function': 'off',
    'no-console': 'off',
    'import/consistent-type-specifier-style': 'off',
    'jsonc/sort-keys': 'off',
    'node/prefer-global/process': 'off',
    'perfectionist/sort-imports': 'off',
    'style/member-delimiter-style': ['error', { multiline: { delimiter: 'none' }, singleline: { delimiter: 'semi' } }],
    'style/no-mixed-operators': 'off',
    'ts/method-signature-style': 'off',
    'ts/no-use-before-define': ['error', { functions: false, variables: false }],
    'vue/custom-event-name-casing': 'off',
    'vue/max-attributes-per-line': ['error', { singleline: 6, multiline: 6 }],
    'vue/no-mutating-props': ['error', { shallowOnly: true }],
    'vue/singleline-html-element-content-newline': 'off',
    'unicorn/prefer-node-protocol': 'error',
  },
}, ...downwardsOnly, ...areasStandAlone, ...domainsDownwardsOnly, toolsBelowAreas, oldBrowsers, commonMistakes)
