import { Marked } from 'marked';

const marked = new Marked({
  renderer: {
    // A text has no fields, so that the ticks of a list are signs.
    checkbox: ({ checked }) => (checked ? '☑ ' : '☐ '),
    listitem({ task, tokens }) {
      return `<li${task ? ' data-type="task"' : ''}>${this.parser.parse(tokens)}</li>\n`;
    },
  },
});

/** Markdown as HTML, which may hold anything: `SafeHtml` shows it. */
export function renderMarkdown(text: string): string {
  return marked.parse(text, { async: false });
}
