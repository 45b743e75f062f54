import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const areas = ['frame', 'workbench', 'flow', 'documents', 'enterprise-data', 'tenders', 'personal', 'team', 'enterprise', 'info-hub', 'dev']
const processes = ['host', 'shell', 'service']

/**
 * Who may import whom. A folder reaches others through "@/", never by climbing out of itself,
 * so a few patterns on that prefix hold the whole rule.
 */
function boundary(folder, forbidden, { ignores = [] } = {}) {
  // host/service is the host's own; every other climb to such a name leaves the folder.
  const names = ['contract', 'ui', 'host', 'shell', 'service', 'e2e'].filter(name => !(folder === 'host' && name === 'service'))
  const depthFree = { regex: `^(\\.\\./)+(${names.join('|')})/`, message: 'Write "@/…" for another folder.' }
  return {
    files: [`${folder}/**/*.{ts,vue}`],
    ignores,
    rules: {
      'no-restricted-imports': ['error', {
        patterns: [depthFree, ...forbidden.map(regex => ({ regex, message: `${folder}/ may not import this (see README, "Where what lives").` }))],
      }],
    },
  }
}

const notNode = '^@/(host|shell|service|e2e)/'

export default ts.config(
  { ignores: ['dist/', 'public/dist/', 'release/', 'node_modules/', '.data/'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      // Kept screens bear the names of their routes.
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

  boundary('contract', ['^@/(?!contract/)', '^[^.@]']),
  boundary('ui/core', [notNode, '^@/ui/(?!core/)'], { ignores: ['ui/core/*.{ts,vue}', 'ui/core/router/*.ts'] }),
  boundary('ui/kit', [notNode, '^@/ui/(?!core/|kit/)']),
  ...areas.map(area => boundary(`ui/${area}`, [notNode, `^@/ui/(?!core/|kit/|${area}/)[^/]+/.+/`])),
  ...processes.map(name => boundary(name, [`^@/(?!contract/|${name}/)`])),
)
