import ts from '@typescript-eslint/eslint-plugin'
import tsParser from '@typescript-eslint/parser'
import vueParser from 'vue-eslint-parser'
import { noStringNumberComparison } from './build/string-number-comparison.js'

/**
 * Faults that only types give away. They are looked for in a run of their own: what is said of a file depends on others, so
 * nothing can be kept from the last time.
 */
export default [
  { ignores: ['public', 'dist', '.cache'] },
  { linterOptions: { noInlineConfig: true } }, // the comments in the files speak to the other rules
  {
    files: ['{src,sample-portal,tests,build}/**/*.{ts,vue}'],
    languageOptions: {
      parser: vueParser,
      parserOptions: { parser: tsParser, projectService: true, extraFileExtensions: ['.vue'], tsconfigRootDir: import.meta.dirname },
    },
    plugins: { ts },
    rules: { 'ts/no-floating-promises': 'error' },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { figures: { rules: { 'no-texts': noStringNumberComparison } } },
    rules: { 'figures/no-texts': 'error' },
  },
]
