/*
 * Sets the lint rules for the program's TypeScript, JavaScript and Vue files, as a flat list in
 * which a later entry overrides an earlier one for the files that both match. The recommended sets
 * for TypeScript and Vue come first and the changes to them after, so that the changes win. Two
 * further entries apply to code files only: one for formatting, and one for imports, which joins
 * the project's own boundaries rule with checks for duplicates, cycles and order.
 */
import stylistic from '@stylistic/eslint-plugin'
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript'
import { importX } from 'eslint-plugin-import-x'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { boundaries } from './scripts/boundaries.js'

/**
 * Holds a plugin as well as rules. The formatting entry therefore spreads the whole object and
 * then its rules once more, since its own `rules` key would otherwise replace the customized ones.
 */
const form = stylistic.configs.customize({ quotes: 'single', semi: false, braceStyle: '1tbs', arrowParens: false })
const code = ['**/*.{ts,js,vue}']

/**
 * The first entry has no key but `ignores`, which makes it count for the whole configuration; with
 * another key beside it, it would merely limit that one entry.
 */
export default ts.config(
  { ignores: ['dist/', 'public/dist/', 'release/', 'node_modules/', '.data/'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  // Set for all files, since the rules about imports also read the imported components, which hold TypeScript.
  { languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      // Screens bear the names of their routes.
      'vue/component-definition-name-casing': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-self-closing': ['error', { html: { void: 'any', normal: 'any' } }],
      'vue/html-closing-bracket-newline': 'off',
      'vue/html-indent': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
      'vue/no-v-html': 'error',
    },
  },

  // Formatting
  {
    files: code,
    ...form,
    rules: {
      ...form.rules,
      '@stylistic/list-style': 'off',
      '@stylistic/max-statements-per-line': 'off',
      '@stylistic/multiline-ternary': 'off',
      '@stylistic/no-mixed-operators': 'off',
      '@stylistic/quote-props': 'off',
    },
  },

  // Who imports whom
  {
    files: code,
    plugins: { 'import-x': importX, house: { rules: { boundaries } } },
    settings: {
      'import-x/resolver-next': [createTypeScriptImportResolver({ project: 'tsconfig.json' })],
      'import-x/extensions': ['.ts', '.vue'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'], 'vue-eslint-parser': ['.vue'] },
    },
    rules: {
      'house/boundaries': 'error',
      'import-x/first': 'error',
      'import-x/no-duplicates': 'error',
      'import-x/no-cycle': ['error', { ignoreExternal: true, allowUnsafeDynamicCyclicDependency: true }],
      'import-x/order': ['error', {
        groups: [['builtin', 'external'], 'internal', 'parent', ['sibling', 'index']],
        pathGroups: [{ pattern: '@/**', group: 'internal' }],
        'newlines-between': 'never',
        alphabetize: { order: 'asc', caseInsensitive: true },
      }],
    },
  },
)
