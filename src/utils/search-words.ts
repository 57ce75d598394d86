export const defaultSearchPlaceholder = '输入煤矿、煤厂、品名、煤种、热值、用途搜索'

/** Hints that only say what can be entered, so an empty search field doesn't search for them. */
export const searchPlaceholders: readonly string[] = Object.freeze([
  defaultSearchPlaceholder,
  '输入煤矿、煤厂、品名、煤种、热值搜索',
  '输入您想要搜索的内容',
  '搜索商品、煤矿',
  '请输入内容',
])

/** Popular search words. While the search history is empty, search bars also suggest them in turn. */
export const guessKeywords: readonly string[] = Object.freeze([
  '一三籽',
  '二五籽',
  '三六籽',
  '四九块',
  '六零块',
  '大八零',
  '优等精煤',
  '优等煨煤',
  '优等二精煤',
  '中块',
])
