import ts from '@typescript-eslint/eslint-plugin'
import tsParser from '@typescript-eslint/parser'
import vueParser from 'vue-eslint-parser'
import { noStringNumberComparison } from './build/string-number-comparison.js'

/**
 * Mistakes that can be found only with type information. They are checked in a separate run without a cache, because the result
 * for one file also depends on other files.
 */
export default [
  { ignores: ['public', 'dist', '.cache'] },
  { linterOptions: { noInlineConfig: true } }, // eslint-disable comments in the files are meant for eslint.config.js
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
    plugins: { numbers: { rules: { 'no-string-comparison': noStringNumberComparison } } },
    rules: { 'numbers/no-string-comparison': 'error' },
  },
]
