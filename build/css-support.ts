import type { ChildNode, Declaration, Plugin, Rule } from 'postcss'
import { browserTables, isNew } from './browser-support.js'

/** What a browser may leave out: the page works without it, and looks only a little plainer. */
const adornments = /^(?:-|text-wrap|text-size-adjust|field-sizing|content-visibility|contain-intrinsic|scrollbar|box-shadow|transition|container)/

const units = /\d(?:([dsl]v(?:[hwib]|min|max))|(cq(?:[hwib]|min|max))|(r?lh|ric|rcap|rch|rex|cap))\b/g
const functions = /(?<![\w-])([a-z-]+)\(/g

function newThingsIn({ prop, value }: Declaration): string[] {
  const { css } = browserTables()
  const known: [string, any][] = [
    [prop, css.properties[prop]],
    ...[...value.matchAll(functions)].map(([, name]): [string, any] => [`${name}()`, css.types[name!] ?? css.types.color?.[name!]]),
    ...[...value.matchAll(units)].map(([unit, view, box]): [string, any] =>
      [unit.slice(1), css.types.length![view ? 'viewport_percentage_units_dynamic' : box ? 'container_query_length_units' : unit.slice(1)]]),
  ]
  return known.filter(([, feature]) => isNew(feature)).map(([name]) => name)
}

/** Older browsers take the declaration before; one with a variable they would take all the same, and then make nothing of it. */
const hasFallback = (declaration: Declaration) => !declaration.value.includes('var(')
  && declaration.parent!.some(other => other.type === 'decl' && other.prop === declaration.prop && other !== declaration && !newThingsIn(other).length)

/** Inside these an older browser leaves out all or nothing. */
function isGuarded(node: ChildNode): boolean {
  const { parent } = node
  return parent?.type === 'atrule' && /^(?:supports|container|keyframes)$/.test((parent as any).name) || Boolean(parent && parent.type !== 'root' && isGuarded(parent as ChildNode))
}

/** Ends the build where one of the oldest browsers would lay out a page wrongly. */
export function noNewStyles(): Plugin {
  const isOurs = (node: Declaration | Rule) => !node.source?.input.file?.includes('node_modules') && !isGuarded(node)
  return {
    postcssPlugin: 'no-new-styles',
    OnceExit(root) {
      root.walkDecls((declaration) => {
        const [name] = isOurs(declaration) && !adornments.test(declaration.prop) && !hasFallback(declaration) ? newThingsIn(declaration) : []
        if (name)
          throw declaration.error(`Some of the browsers in package.json don't know ${name}: put it into @supports, or something older before it`)
      })
      root.walkRules((rule) => {
        const name = isOurs(rule) && [...rule.selector.matchAll(/:([a-z-]+)/g)].map(([, name]) => name!).find(name => name !== 'autofill' && isNew(browserTables().css.selectors[name]))
        if (name)
          throw rule.error(`Some of the browsers in package.json don't know :${name}, and leave out the whole rule`)
      })
    },
  }
}
