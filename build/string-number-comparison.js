const orders = new Set(['<', '<=', '>', '>='])
const isText = type => type.isUnion() ? type.types.some(isText) : type.isStringLiteral() || type.intrinsicName === 'string'
/** Dates and times may be compared as strings: their digits have fixed positions. */
const isTime = /time|(?<!up)date|\d:\d/i

/** Reports comparisons of strings, because they may contain numbers: "9" would be greater than "10". */
export const noStringNumberComparison = {
  meta: { messages: { text: 'Compared as strings, "9" is greater than "10": use `numberOf`, or `preciseDecimal` for money.' } },
  create({ sourceCode, report }) {
    const { getTypeAtLocation } = sourceCode.parserServices
    return {
      BinaryExpression(node) {
        if (orders.has(node.operator) && !isTime.test(sourceCode.getText(node)) && isText(getTypeAtLocation(node.left)) && isText(getTypeAtLocation(node.right)))
          report({ node, messageId: 'text' })
      },
    }
  },
}
