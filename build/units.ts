import type { Plugin } from 'postcss'

const fromKit = /node_modules[\\/]vant[\\/]/
const lengths = /(?<![\w#.-])(-?(?:\d*\.)?\d+)rpx\b/g
const lines = /(?<![\w#.-])((?:\d*\.)?\d+)lh\b/g
const typeSizes = /^font$|font-size|^--type-/
const kitLengths = /(?<![\w#.-])(-?(?:\d*\.)?\d+)px\b/g

/**
 * Turns `24rpx` into a length that scales with the app's frame, which is 750 rpx wide; font sizes have a lower bound. The UI kit
 * is designed for a width of 375 px, so each px of its styles becomes 2 rpx. Thin lines of 1 px stay as they are.
 */
export function scaledUnits(): Plugin {
  return {
    postcssPlugin: 'scaled-units',
    Declaration(declaration) {
      const unit = typeSizes.test(declaration.prop) ? 'var(--type-rpx)' : 'var(--rpx)'
      if (declaration.value.includes('rpx'))
        declaration.value = declaration.value.replace(lengths, `calc($1 * ${unit})`)
      // `--lh` itself keeps the unit: it is resolved where the variable is used.
      if (declaration.value.includes('lh') && declaration.prop !== '--lh')
        declaration.value = declaration.value.replace(lines, 'calc($1 * var(--lh))')
      if (declaration.value.includes('px') && fromKit.test(declaration.source?.input.file ?? '')) {
        declaration.value = declaration.value.replace(kitLengths, (text, size) =>
          Math.abs(Number(size)) <= 1 ? text : `calc(${Number(size) * 2} * ${unit})`)
      }
    },
  }
}
