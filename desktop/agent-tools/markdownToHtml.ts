import { Marked } from 'marked';

const OPENED = /^(https?|mailto|tel):/i;

const marked = new Marked({
  breaks: true,
  // Markup is a text like any other.
  tokenizer: { html: () => undefined, tag: () => undefined },
  renderer: {
    // A message has no fields, so that the ticks of a list are signs.
    checkbox: ({ checked }) => (checked ? '☑ ' : '☐ '),
    link({ href, tokens }) {
      return !OPENED.test(href) && this.parser.parseInline(tokens);
    },
    // Nothing is loaded from elsewhere because somebody reads a message.
    image({ text, ...image }) {
      return this.parser.parseInline([{ ...image, type: 'link', text, tokens: [{ type: 'text', raw: text, text }] }]);
    },
  },
});

/** Markdown as the HTML of a chat message, with nothing in it that could run. */
export function markdownToHtml(text: string): string {
  return marked.parse(text, { async: false }).trim();
}
