import { escapeHtml, parseInertly } from '#core/lib/html.ts';

/** What was done in the plain field below a text, for the editor to go on with. */
export interface PlainStart {
  /** Of the text above: what was written below another one is over. */
  readonly chatStatus: unknown;
  /** The text above. */
  readonly html: string;
  /** What stood in the field after each pause, the newest last. */
  readonly steps: readonly string[];
  /**
   * Where the cursor is among the newest words, or what of them is marked; "end" when the focus was given to the text, and
   * nothing is written yet; none when it is elsewhere.
   */
  readonly marked?: { readonly anchor: number; readonly head: number } | 'end';
  /** Pictures that go where the cursor is. */
  readonly pictures: readonly File[];
}

/** The text as words can follow it: nothing in it is left open. Empty for one that shows nothing. */
export function closeMarkup(html: string): string {
  const body = parseInertly(html);
  const text = body.textContent;
  if (!text.trim() && !body.querySelector(':not(p, div, span, br)')) return '';
  return body.childElementCount > 0 ? body.innerHTML : `<p>${escapeHtml(text).replace(/\r?\n/g, '<br>')}</p>`;
}

/** Plain words as markup: each line is a paragraph, as where it is typed in the editor. */
export function writeLines(words: string): string {
  return words
    .split('\n')
    .map((line) => `<p>${escapeHtml(line)}</p>`)
    .join('');
}
