const orders = new Set(['<', '<=', '>', '>='])
const isText = type => type.isUnion() ? type.types.some(isText) : type.isStringLiteral() || type.intrinsicName === 'string'
/** Dates and times may be compared as texts: their figures have fixed places. */
const tellsTime = /time|(?<!up)date|\d:\d/i

/** Compared as texts, "9" is more than "10". */
export const noStringNumberComparison = {
  meta: { messages: { text: 'Compared as texts, "9" is more than "10": take `numberOf`, or `preciseDecimal` for money.' } },
  create({ sourceCode, report }) {
    const { getTypeAtLocation } = sourceCode.parserServices
    return {
      BinaryExpression(node) {
        if (orders.has(node.operator) && !tellsTime.test(sourceCode.getText(node)) && isText(getTypeAtLocation(node.left)) && isText(getTypeAtLocation(node.right)))
          report({ node, messageId: 'text' })
      },
    }
  },
}
