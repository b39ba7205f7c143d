import { Marked } from 'marked';

const marked = new Marked({
  async: false,
  // A text has no fields, so that a list's ticks are signs.
  renderer: { checkbox: ({ checked }) => (checked ? '☑ ' : '☐ ') },
});

/** Markdown as HTML, which may hold anything: `SafeHtml` shows it. */
export function renderMarkdown(text: string): string {
  return marked.parse(text, { async: false });
}
