import MarkdownIt from 'markdown-it'
import { cleanHtml } from './rich-text'

const writer = new MarkdownIt({ html: false, linkify: true, breaks: true })

export const renderMarkdown = (text: string): string => cleanHtml(writer.render(text))
