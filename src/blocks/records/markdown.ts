import MarkdownIt from 'markdown-it'

const writer = new MarkdownIt({ html: false, linkify: true, breaks: true })

export const renderMarkdown = (text: string): string => writer.render(text)
