import { createRequire } from 'node:module'
import project from '../package.json' with { type: 'json' }

let tables

/** MDN's browser compatibility data. Loaded on first use, because it is large. */
export const browserTables = () => tables ??= createRequire(import.meta.url)('@mdn/browser-compat-data')

const oldest = project.browserslist.map(browser => browser.split(' '))

/**
 * Whether one of the oldest browsers in package.json lacks the feature. Support under a vendor prefix counts, because the build
 * adds the prefixes to styles. Features that are missing in the data count as supported.
 */
export function isNew(feature) {
  const support = feature?.__compat?.support
  return Boolean(support) && oldest.some(([browser, version]) => ![support[browser]].flat().some(entry =>
    Number.parseFloat(entry?.version_added) <= Number.parseFloat(version) && !(Number.parseFloat(entry.version_removed) <= Number.parseFloat(version)) && !entry.flags && !entry.alternative_name))
}

// ---- ESLint rule for scripts and templates

let names

function readNames() {
  const { api, javascript: { builtins, regular_expressions } } = browserTables()
  // New methods of Set, iterators and buffers aren't checked: other objects have methods of the same name, such as `resize`.
  const methods = ['Array', 'String', 'Object', 'Map', 'Promise', 'RegExp'].flatMap(owner => Object.entries(builtins[owner]))
  const old = new Set([...methods, ...Object.values(api).flatMap(Object.entries)].filter(([, feature]) => !isNew(feature)).map(([name]) => name))
  return {
    globals: { ...api.Window, ...api, ...builtins },
    newMethods: new Set(methods.map(([name]) => name).filter(name => !old.has(name))),
    regular_expressions,
  }
}

const patterns = { lookbehind_assertion: /\(\?<[=!]/, modifier: /\(\?[ims-]+:/ }

/** Reports functions and styles that some of the oldest browsers lack: the build compiles new syntax, but adds no functions. */
export const noNewFunctions = {
  create(context) {
    const { sourceCode } = context
    const { globals, newMethods, regular_expressions } = names ??= readNames()
    const report = (node, name) => context.report({ node, message: `Some of the browsers in package.json don't know ${name}.` })
    const isGlobal = node => node.type === 'Identifier' && !sourceCode.getScope(node).references.some(({ identifier, resolved }) => identifier === node && resolved?.defs.length)
    const visitor = {
      MemberExpression({ object, property, computed }) {
        const owner = object.type === 'Identifier' && Object.hasOwn(globals, object.name) && globals[object.name]
        const known = owner && (owner[`${property.name}_static`] ?? owner[property.name])
        if (!computed && (known ? isNew(known) : newMethods.has(property.name)))
          report(property, property.name)
      },
      ':matches(CallExpression, NewExpression) > Identifier.callee': function (node) {
        if (Object.hasOwn(globals, node.name) && isNew(globals[node.name]) && isGlobal(node))
          report(node, node.name)
      },
      Literal(node) {
        for (const [name, pattern] of Object.entries(patterns)) {
          if (node.regex && pattern.test(node.regex.pattern) && isNew(regular_expressions[name]))
            report(node, `this in a pattern: ${name.replace('_', ' ')}`)
        }
      },
    }
    const inTemplates = {
      ...visitor,
      'VAttribute[directive=true][key.argument.name="style"] Property > Identifier.key': function (node) {
        if (isNew(browserTables().css.properties[node.name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)]))
          report(node, `the style ${node.name}`)
      },
    }
    return sourceCode.parserServices.defineTemplateBodyVisitor?.(inTemplates, visitor) ?? visitor
  },
}
