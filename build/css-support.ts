import type { ChildNode, Declaration, Plugin, Rule } from 'postcss'
import { browserTables, isNew } from './browser-support.js'

/** Properties that aren't checked, because pages still work in browsers that ignore them. */
const optionalProperties = /^(?:-|text-wrap|text-size-adjust|field-sizing|content-visibility|contain-intrinsic|scrollbar|box-shadow|transition|container)/

const units = /\d(?:([dsl]v(?:[hwib]|min|max))|(cq(?:[hwib]|min|max))|(r?lh|ric|rcap|rch|rex|cap))\b/g
const functions = /(?<![\w-])([a-z-]+)\(/g

function newFeaturesIn({ prop, value }: Declaration): string[] {
  const { css } = browserTables()
  const known: [string, any][] = [
    [prop, css.properties[prop]],
    ...[...value.matchAll(functions)].map(([, name]): [string, any] => [`${name}()`, css.types[name!] ?? css.types.color?.[name!]]),
    ...[...value.matchAll(units)].map(([unit, view, box]): [string, any] =>
      [unit.slice(1), css.types.length![view ? 'viewport_percentage_units_dynamic' : box ? 'container_query_length_units' : unit.slice(1)]]),
  ]
  return known.filter(([, feature]) => isNew(feature)).map(([name]) => name)
}

/**
 * Whether older browsers can use another declaration of the same property instead. Not if this one contains var(): browsers
 * accept it first and find out that it is invalid only after they have dropped the other one.
 */
const hasFallback = (declaration: Declaration) => !declaration.value.includes('var(')
  && declaration.parent!.some(other => other.type === 'decl' && other.prop === declaration.prop && other !== declaration && !newFeaturesIn(other).length)

/** Whether the node is inside @supports, @container or @keyframes: pages work without these. */
function isGuarded(node: ChildNode): boolean {
  const { parent } = node
  return parent?.type === 'atrule' && /^(?:supports|container|keyframes)$/.test((parent as any).name) || Boolean(parent && parent.type !== 'root' && isGuarded(parent as ChildNode))
}

/** Fails the build if a style needs a feature that one of the oldest browsers in package.json lacks. */
export function noNewStyles(): Plugin {
  const isOurs = (node: Declaration | Rule) => !node.source?.input.file?.includes('node_modules') && !isGuarded(node)
  return {
    postcssPlugin: 'no-new-styles',
    OnceExit(root) {
      root.walkDecls((declaration) => {
        const [name] = isOurs(declaration) && !optionalProperties.test(declaration.prop) && !hasFallback(declaration) ? newFeaturesIn(declaration) : []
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
