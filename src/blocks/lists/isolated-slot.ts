import type { VNodeChild } from 'vue'

/**
 * Draws a slot's content on its own: it is drawn anew when what it shows changes, not with everything around it.
 * `<IsolatedSlot :content="$slots.card" :row />` stands for `<slot name="card" :row />`.
 */
export function IsolatedSlot<Shown extends object>({ content, ...shown }: { content: (shown: Shown) => unknown } & Shown): VNodeChild {
  return content(shown as unknown as Shown) as VNodeChild
}
