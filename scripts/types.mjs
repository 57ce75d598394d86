/**
 * `vue-tsc`, which in the same run also finds what only types give away: promises that nobody waits for, and figures that are
 * compared as texts.
 */
import { createRequire } from 'node:module'

/**
 * Resolving from the place of `vue-tsc` gives the same module instance that it loads itself, so a
 * replaced export takes effect there.
 */
const fromVueTsc = createRequire(createRequire(import.meta.url).resolve('vue-tsc'))
const volar = fromVueTsc('@volar/typescript/lib/node/proxyCreateProgram')
const { proxyCreateProgram } = volar

/** `ts` is the compiler's own, which lacks the methods of nodes and types. */
function createFinder(ts, checker, file) {
  const { SyntaxKind: kinds, TypeFlags } = ts
  const typesOf = (node) => {
    // A union is split into its members, so `Promise<void> | undefined` counts as a promise, too.
    const type = checker.getTypeAtLocation(node)
    return type.types ?? [type]
  }
  const isPromise = node => typesOf(node).some(type => checker.getPromisedTypeOfPromise(type))
  const isText = node => typesOf(node).some(type => type.flags & TypeFlags.StringLike)

  /** Whether a failure is caught, here or before what follows. */
  function isHandled({ expression, arguments: given }) {
    const method = ts.isPropertyAccessExpression(expression) && ts.idText(expression.name)
    // `then` handles failures only with a second argument. `finally` passes them on, so what
    // stands before it decides: `p.catch(f).finally(g)` is handled, `p.finally(g)` isn't.
    return method === 'catch' || method === 'then' && given.length > 1
      || method === 'finally' && ts.isCallExpression(expression.expression) && isHandled(expression.expression)
  }
  function isForgotten(node) {
    const last = ts.skipParentheses(node)
    if (ts.isConditionalExpression(last))
      return isForgotten(last.whenTrue) || isForgotten(last.whenFalse)
    // In `isOpen && load()` only the right side can be the promise left behind. Other operators,
    // such as an assignment, use the value and aren't reported.
    if (ts.isBinaryExpression(last))
      return [kinds.AmpersandAmpersandToken, kinds.BarBarToken, kinds.QuestionQuestionToken].includes(last.operatorToken.kind) && isForgotten(last.right)
    return ts.isCallExpression(last) && isPromise(last) && !isHandled(last)
  }

  const orders = [kinds.LessThanToken, kinds.LessThanEqualsToken, kinds.GreaterThanToken, kinds.GreaterThanEqualsToken]
  /** Dates and times may be: their figures have fixed places. */
  const isComparedAsText = node => file.fileName.includes('/src/') && ts.isBinaryExpression(node) && orders.includes(node.operatorToken.kind)
    && isText(node.left) && isText(node.right) && !/time|(?<!up)date|\d:\d/i.test(file.text.slice(ts.getTokenPosOfNode(node, file), node.end))

  return (node) => {
    if (ts.isExpressionStatement(node) && isForgotten(node.expression))
      return 'Nobody waits for this promise: `await` it, or say `void` where it may go its own way.'
    if (isComparedAsText(node))
      return 'Compared as texts, "9" is more than "10": take `numberOf`, or `preciseDecimal` for money.'
  }
}

// Wraps the creation of the program so that each file's check also runs the finder. The original
// function was taken out above, before this assignment, or the wrapper would call itself.
volar.proxyCreateProgram = (ts, createProgram, ...more) => proxyCreateProgram(ts, (...args) => {
  const program = createProgram(...args)
  const { getBindAndCheckDiagnostics } = program
  program.getBindAndCheckDiagnostics = (file, ...rest) => {
    // Copied, so that the additions don't change the list that the compiler returned.
    const found = [...getBindAndCheckDiagnostics(file, ...rest)]
    const findFault = createFinder(ts, program.getTypeChecker(), file)
    const visit = (node) => {
      const messageText = findFault(node)
      if (messageText) {
        const start = ts.getTokenPosOfNode(node, file)
        // The start skips leading spaces and comments, so the message points at the code itself.
        found.push({ category: ts.DiagnosticCategory.Error, code: 99999, file, start, length: node.end - start, messageText })
      }
      ts.forEachChild(node, visit)
    }
    // Declaration files contain no statements that could forget a promise.
    if (!file.isDeclarationFile)
      visit(file)
    return found
  }
  return program
}, ...more)

// Starts the compiler, and so must come after the replacement above.
fromVueTsc('vue-tsc').run()
