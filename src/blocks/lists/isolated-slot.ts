import type { VNodeChild } from 'vue'

/**
 * Renders a slot as a component of its own, so that it is rendered again only when its own data change, not with its parent.
 * Write `<IsolatedSlot :content="$slots.card" :row />` instead of `<slot name="card" :row />`.
 */
export function IsolatedSlot<Shown extends object>({ content, ...shown }: { content: (shown: Shown) => unknown } & Shown): VNodeChild {
  return content(shown as unknown as Shown) as VNodeChild
}
