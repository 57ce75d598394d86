import createPurifier from 'dompurify'

const marks = ['b', 'strong', 'em', 'i', 'u', 's', 'mark', 'span', 'font', 'sub', 'sup', 'br']
const tags = [...marks, 'a', 'p', 'div', 'section', 'article', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'ul', 'ol', 'li', 'blockquote', 'pre', 'code', 'hr', 'img', 'figure', 'figcaption', 'table', 'caption', 'colgroup', 'col', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td', 'del', 'small']
const attributes = ['href', 'src', 'alt', 'title', 'style', 'color', 'align', 'colspan', 'rowspan', 'start']

/** The CSS properties that a text may set. With others, such as `position`, it could cover the rest of the page. */
const styles = new Set(['color', 'background-color', 'font-weight', 'font-style', 'font-size', 'text-align', 'text-decoration-line', 'text-indent', 'line-height', 'vertical-align'])

const purifier = createPurifier(window)
purifier.addHook('afterSanitizeAttributes', (node) => {
  if (!(node instanceof HTMLElement))
    return
  for (const name of [...node.style]) {
    if (!styles.has(name))
      node.style.removeProperty(name)
  }
})

/** Keeps only known tags and attributes: no scripts, frames, forms or event handlers, and links only to http and https URLs. */
export function cleanHtml(html: string, inlineOnly = false): string {
  return purifier.sanitize(html, {
    ALLOWED_TAGS: inlineOnly ? marks : tags,
    ALLOWED_ATTR: inlineOnly ? ['style', 'color'] : attributes,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:https?:)?\/\//i,
    ADD_URI_SAFE_ATTR: ['color', 'align', 'colspan', 'rowspan', 'start'],
  })
}
